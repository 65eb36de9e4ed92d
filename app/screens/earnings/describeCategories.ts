/*
 * Turns the totals into the entries that the history renders, joining each amount with its texts,
 * icon, dashboard page and tutorial. Without totals each `total` stays undefined, which means
 * unknown; with totals, a missing amount becomes 0, which means nothing earned. Tips and donations
 * are added up into a single entry.
 */
import type { ComponentType } from "react"
import { addAmounts } from "@/foundation"
import type { IconProps } from "@/ui"
import { texts } from "./texts"
import {
  AppointmentTutorial,
  PaidPostTutorial,
  ProductTutorial,
  SubscriptionsTutorial,
  TipsTutorial,
  type TutorialProps,
} from "./tutorials"
import type { Totals } from "./useTotals"

/**
 * `page` has to be unique within the list: besides naming the dashboard page, it is the React key
 * of the section and the value by which `TransactionsHistory` finds the open tutorial.
 */
export type Category = {
  title: string
  /** Undefined while the earnings are unknown. */
  total?: number
  /** The page of the dashboard that lists the payments. */
  page: string
  /** Shown with the total. */
  description: string
  /** Invites the user to a tutorial while the total is 0. */
  invitation: string
  /**
   * Doesn't identify a category, as tips and subscriptions share one.
   */
  icon: IconProps["name"]
  /**
   * Starts with a capital letter because JSX takes a lowercase tag for a built-in element. It is
   * rendered only while its tutorial is open.
   */
  Tutorial: ComponentType<TutorialProps>
}

/** The ways to earn money, in the order of the list. */
export const describeCategories = (totals?: Totals): Category[] => [
  {
    title: texts.shop(),
    total: totals && (totals.productsAmount ?? 0),
    page: "shop",
    description: texts.shopDescription(),
    invitation: texts.shopButtonDescription(),
    icon: "cart-bold",
    Tutorial: ProductTutorial,
  },
  {
    title: texts.paidPosts(),
    total: totals && (totals.paidPostsAmount ?? 0),
    page: "paid-posts",
    description: texts.paidPostsDescription(),
    invitation: texts.paidPostsButtonDescription(),
    icon: "megaphone",
    Tutorial: PaidPostTutorial,
  },
  {
    title: texts.tipsDonations(),
    total: totals && addAmounts(totals.tipsAmount ?? 0, totals.donationsAmount ?? 0),
    page: "paid-likes",
    description: texts.tipsDonationsDescription(),
    invitation: texts.tipsDonationsButtonDescription(),
    icon: "money-plus",
    Tutorial: TipsTutorial,
  },
  {
    title: texts.subscriptions(),
    total: totals && (totals.subscriptionAmount ?? 0),
    page: "subscriptions",
    description: texts.subscriptionsDescription(),
    invitation: texts.subscriptionsButtonDescription(),
    icon: "money-plus",
    Tutorial: SubscriptionsTutorial,
  },
  {
    title: texts.appointments(),
    total: totals && (totals.appointmentsAmount ?? 0),
    page: "appointments",
    description: texts.appointmentsDescription(),
    invitation: texts.appointmentsButtonDescription(),
    icon: "calendar-dollar",
    Tutorial: AppointmentTutorial,
  },
]
