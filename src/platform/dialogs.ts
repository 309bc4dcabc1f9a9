import type { Component } from 'vue'
import ActionMenu from './ActionMenu.vue'
import ActionSheet from './ActionSheet.vue'
import { openFetched, openLayer } from './layers'
import ModalDialog from './ModalDialog.vue'
import { hideNotice } from './notices'

/** A dialog with a text and one or two buttons. */
export interface ModalQuestion {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  hasCancel?: boolean
  /** A tap outside the dialog cancels it. */
  canDismiss?: boolean
  /** Shows the button that confirms the action in red, as a warning. */
  isDangerous?: boolean
}

/** Shows a dialog and returns whether the user has confirmed it. Going back counts as a cancel. */
export async function showModal(question: ModalQuestion): Promise<boolean> {
  return (await askModal(question)) ?? false
}

/** Like `showModal`, but returns undefined if the user goes back without choosing. */
export function askModal(question: ModalQuestion): Promise<boolean | undefined> {
  // Hides an open toast, because it would cover the dialog.
  hideNotice()
  return openLayer<boolean>(ModalDialog, question)
}

/**
 * Shows a list and returns the index of the chosen item, or undefined if the user cancels. `current` is the index of the item with a check
 * mark. `danger` is the index of an item that is shown in red, as a warning.
 */
export function chooseOne(items: readonly string[], wishes: { title?: string; current?: number; danger?: number } = {}): Promise<number | undefined> {
  return openLayer<number>(ActionSheet, { items, ...wishes })
}

export interface MenuAction {
  title: string
  run: () => unknown
  /** Shown in red, as a warning. */
  isDangerous?: boolean
  /** `openMenu` shows the icon, `chooseAction` doesn't. */
  icon?: Component
}

/** Lets the user choose an action and runs it. `head` is the heading of the list, for example the name and the avatar of a member. */
export async function chooseAction(actions: readonly MenuAction[], head: { title?: string; picture?: string } = {}): Promise<void> {
  const danger = actions.flatMap(({ isDangerous }, index) => (isDangerous ? index : []))
  const choice = await openLayer<number>(ActionSheet, { items: actions.map(({ title }) => title), danger, ...head })
  if (choice !== undefined) await actions[choice]?.run()
}

/** Like `chooseAction`, but shows a small menu at the tapped icon (`sign`). */
export async function openMenu(actions: readonly MenuAction[], sign: Element): Promise<void> {
  const action = await openLayer<MenuAction>(ActionMenu, { actions, sign })
  await action?.run()
}

interface DateWishes {
  title?: string
  /** The date that is selected at first. The default is now. */
  value?: Date
  min?: Date
  /** The default is now. */
  max?: Date
  /** True if the user also chooses the hour and the minute. */
  hasTime?: boolean
}

/** Lets the user choose a date. Returns undefined if the user cancels. */
export function chooseDate({ title = '选择时间', value = new Date(), min = new Date(1990, 0, 1), max = new Date(), hasTime }: DateWishes = {}): Promise<Date | undefined> {
  return openFetched<Date>(import('./DateSheet.vue'), { title, value, min, max, hasTime })
}
