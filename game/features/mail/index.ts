export { MailView } from './mailView'
