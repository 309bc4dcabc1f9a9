import type { Component } from 'vue'
import ActionMenu from './ActionMenu.vue'
import ActionSheet from './ActionSheet.vue'
import { openFetched, openLayer } from './layers'
import ModalDialog from './ModalDialog.vue'
import { hideNotice } from './notices'

/** The phone's own questions. */
export interface ModalQuestion {
  title?: string
  content?: string
  confirmText?: string
  cancelText?: string
  hasCancel?: boolean
  /** A tap beside the card closes it, as a cancel. */
  canDismiss?: boolean
  /** What is confirmed can't be undone. */
  isDangerous?: boolean
}

/** Going back, or closing the page that asked, counts as a cancel. */
export async function showModal(question: ModalQuestion): Promise<boolean> {
  return (await askModal(question)) ?? false
}

/** For questions that may also stay unanswered: going back gives nothing. */
export function askModal(question: ModalQuestion): Promise<boolean | undefined> {
  // A message that is still there would cover the question.
  hideNotice()
  return openLayer<boolean>(ModalDialog, question)
}

/** The index of the chosen item, or nothing. `current` is the one that holds now, `danger` one that can't be undone. */
export function chooseOne(items: readonly string[], wishes: { title?: string; current?: number; danger?: number } = {}): Promise<number | undefined> {
  return openLayer<number>(ActionSheet, { items, ...wishes })
}

/** One of several things that can be done. */
export interface MenuAction {
  title: string
  run: () => unknown
  /** Red, as a warning. */
  isDangerous?: boolean
  /** Shown in a menu. */
  icon?: Component
}

/** Lets the user choose one of them, and does it. The head says with whom or with what. */
export async function chooseAction(actions: readonly MenuAction[], head: { title?: string; picture?: string } = {}): Promise<void> {
  const danger = actions.flatMap(({ isDangerous }, index) => (isDangerous ? index : []))
  const choice = await openLayer<number>(ActionSheet, { items: actions.map(({ title }) => title), danger, ...head })
  if (choice !== undefined) await actions[choice]?.run()
}

/** The same as a small menu at the sign that was tapped, which leaves the rows around it in sight. */
export async function openMenu(actions: readonly MenuAction[], sign: Element): Promise<void> {
  const action = await openLayer<MenuAction>(ActionMenu, { actions, sign })
  await action?.run()
}

interface DateWishes {
  title?: string
  /** What the sheet begins with: now, unless something is chosen already. */
  value?: Date
  min?: Date
  /** Now, for what has happened. */
  max?: Date
  /** Hours and minutes count too. */
  hasTime?: boolean
}

/** The chosen day, or the moment, or nothing. */
export function chooseDate({ title = '选择时间', value = new Date(), min = new Date(1990, 0, 1), max = new Date(), hasTime }: DateWishes = {}): Promise<Date | undefined> {
  return openFetched<Date>(import('./DateSheet.vue'), { title, value, min, max, hasTime })
}
