import { isDeveloper } from '../../../framework/runtime/build'
import { getOption } from '../../../framework/runtime/options'
import { developmentKeys, servicePaths } from '../../shared/services'

/** Set when the client is built: VITE_LOGIN_SERVER and the like. Whatever is not set lies on the page's own origin. */
const settings: Record<string, string | undefined> = import.meta.env ?? {}
const origin = globalThis.location?.origin ?? ''

const server = (name: string): string => settings[name] || settings.VITE_LOGIN_SERVER || origin

/** Where players meet while a deployment names no other places. */
const community = `${origin}${servicePaths.hosts}community`

/** Exactly one version of the publisher's script: what has not the digest does not run. */
const sdkScript = (name: string) => ({
  url: settings[`VITE_SDK_${name}`] || `${origin}${servicePaths.hosts}sdk.js`,
  digest: settings[`VITE_SDK_${name}_DIGEST`] ?? '',
})

/**
 * What differs between installations of the game. The two keys only keep casual eyes away, since every player has
 * them; secrecy is the secure connection's work.
 */
export const deployment = {
  /** Where each edition asks for its login centre. */
  loginServers: {
    main: server('VITE_LOGIN_SERVER'),
    meltor: server('VITE_LOGIN_SERVER_MELTOR'),
    sorvik: server('VITE_LOGIN_SERVER_SORVIK'),
    test: server('VITE_LOGIN_SERVER_TEST'),
    peltraRelease: server('VITE_LOGIN_SERVER_PELTRA'),
    nuvahkRelease: server('VITE_LOGIN_SERVER_NUVAHK'),
    taiwan: server('VITE_LOGIN_SERVER_TAIWAN'),
  },
  /** The publisher's accounts: names and passwords. */
  userCentre: settings.VITE_USER_CENTRE || origin + servicePaths.userCentre,
  /** Enciphers what goes out on the sockets when the login service asks for it; 16 characters. */
  socketKey: settings.VITE_SOCKET_KEY || developmentKeys.socket,
  /** Signs route calls over HTTP; 9 characters. */
  signingText: settings.VITE_SIGNING_TEXT || developmentKeys.signing,
  /** What the publisher's login would answer, as JSON, where his editions are tested without it. */
  testLogin: settings.VITE_TEST_LOGIN ?? '',
  /** Stands for the session of a made-up login. */
  testHash: settings.VITE_TEST_HASH ?? '',
  /** Origins that a link may name as login centre, besides the page's own. */
  loginCentres: (settings.VITE_LOGIN_CENTRES ?? '').split(' ').filter(Boolean),
  /** Origins that a launch option may send the player to when the game starts over, besides the page's own. */
  gamePages: (settings.VITE_GAME_PAGES ?? '').split(' ').filter(Boolean),
  /** Where starts for tests of other languages go on. */
  testPage: settings.VITE_TEST_PAGE ?? '',
  /** The page that lets players join a group of the messenger; it takes the group's key. */
  groupJoinPage: settings.VITE_GROUP_JOIN_PAGE ?? `${community}?group=`,
  /** The publisher's SDK for each edition; "test" serves made-up logins. */
  sdkScripts: {
    test: sdkScript('TEST'),
    peltra: sdkScript('PELTRA'),
    nuvahk: sdkScript('NUVAHK'),
    nuvahkRelease: sdkScript('NUVAHK_RELEASE'),
    taiwan: sdkScript('TAIWAN'),
    meltor: sdkScript('MELTOR'),
    fallun: sdkScript('FALLUN'),
    sorvik: sdkScript('SORVIK'),
    shen: sdkScript('SHEN'),
  },
  /** Where players write to when they need help. */
  serviceMail: {
    peltra: settings.VITE_SERVICE_MAIL_PELTRA ?? 'service@example.com',
    nuvahk: settings.VITE_SERVICE_MAIL_NUVAHK ?? 'service@example.com',
  },
  /** A link into the messenger's app that shows a group's card; "{group}" is its number. */
  groupCard: settings.VITE_GROUP_CARD ?? `${community}?group={group}`,
  /** Where players meet outside the game: the social page and the forum, of which one edition has others. */
  community: {
    social: settings.VITE_SOCIAL_PAGE ?? '',
    forum: settings.VITE_FORUM_PAGE ?? '',
    nuvahkSocial: settings.VITE_SOCIAL_PAGE_NUVAHK ?? '',
    nuvahkForum: settings.VITE_FORUM_PAGE_NUVAHK ?? '',
  },
  /** The app's page in the store of Android phones. */
  storePage: settings.VITE_STORE_PAGE ?? '',
  /** Where mini games, which are no pages, fetch resources ("resource/") and texts ("zh_cn/"). */
  miniGameResources: settings.VITE_MINI_GAME_RESOURCES || `${origin}/`,
  /** Players, by their ids, who try out figures drawn as one picture. */
  figureTesters: (settings.VITE_FIGURE_TESTERS ?? '').split(' ').filter(Boolean).map(Number),
  /** Origins besides the page's own from which players' head pictures may come. */
  pictureOrigins: (settings.VITE_PICTURE_ORIGINS ?? '').split(' ').filter(Boolean),
  /** Scripts of consoles for phones, each with the digest that it must have. */
  consoles: {
    vconsole: { url: settings.VITE_VCONSOLE_URL ?? '', digest: settings.VITE_VCONSOLE_DIGEST ?? '' },
    eruda: { url: settings.VITE_ERUDA_URL ?? '', digest: settings.VITE_ERUDA_DIGEST ?? '' },
  },
}

const editionsOfMain = ['sebrin', 'tulvern', 'xiaoyouxi', 'qqxyx', 'ttxyx', 'baiduxyx']

/** The login list's address of every edition. */
export function loginListUrls(): Record<string, string> {
  const { main, meltor, sorvik, test, taiwan, peltraRelease, nuvahkRelease } = deployment.loginServers
  const release = getOption('gv') === 'release'
  const urls: Record<string, string> = {
    vandok: `${main}/vrk-dask/center/loginList`,
    zorbit: `${main}/vrk-dask/center/loginList`,
    traxo: `${main}/vrk-traxo/center/loginList`,
    shen: `${main}/vrk-shen/center/loginList`,
    sorvik: `${sorvik}/center/loginList`,
    peltra: `${release ? peltraRelease : test}/center/loginList`,
    nuvahk: release ? `${nuvahkRelease}/center/loginList` : `${test}/vrk-nuvahk/center/loginList`,
    taiwan: `${taiwan}/web/center/loginList`,
    meltor: `${meltor}/web/loginList.php`,
    fallun: `${meltor}/fallunweb/loginList.php`,
    ...Object.fromEntries(editionsOfMain.map((name) => [name, `${main}/web/loginList.php`])),
  }
  // Only a developer may give up the secure connection.
  if (String(getOption('sec')) === '0' && isDeveloper())
    for (const [name, url] of Object.entries(urls)) urls[name] = url.replace('https', 'http')
  return urls
}

const loopback = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])$/

/**
 * Passwords and tokens travel in these addresses, so they are asked over a secure connection; the own machine and the
 * page's own origin are as safe as the page itself.
 */
export function secureUrl(url: string): string {
  if (!URL.canParse(url)) return url
  const { protocol, hostname, origin: asked } = new URL(url)
  return protocol !== 'http:' || asked === origin || loopback.test(hostname)
    ? url
    : url.replace(/^http:/i, 'https:')
}
