/*
 * Fills a label with a mail's title or body: formatted from a template if a system config is found
 * for the mail, otherwise from the mail's own fields.
 */
import type { Label } from '../../../framework/ui/widgets/labels'
import { setForeignText } from '../../core/view/richText'
import { formatSystemMessage, getSystemInfoConfig } from '../../models/chat/systemMessage'
import type { Mail } from '../../shared/letters'

/** Shows a mail's own words, or those of its template. */
export function showWords(label: Label, mail: Mail, part: 'title' | 'desc'): void {
  if (getSystemInfoConfig(mail)) label.textFlow = formatSystemMessage(mail, part)
  else setForeignText(label, part === 'title' ? mail.title : mail.content)
}
