import type { Plugin } from 'vite'

/** While developing, hands the page the settings that the local backend otherwise writes into it. */
export function settings(): Plugin {
  return {
    name: 'settings',
    apply: 'serve',
    transformIndexHtml: (html) => html.replace('<!--settings-->', process.env.APP_SETTINGS_TAG ?? ''),
  }
}
