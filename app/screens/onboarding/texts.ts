/*
 * Holds the headline and the description of the four pages of the main tutorial, each as a
 * translation key with its English words. The browser test finds the first three headlines by
 * their exact English wording, so a change here has to be made there as well.
 */
import { text } from "@/foundation"

export const texts = {
  page1Headline: text("general.onboarding.tutorials.main.page-1.headline", "Groups and channels"),
  page1Description: text(
    "general.onboarding.tutorials.main.page-1.description",
    "Groups are awesome for communication, and channels are a great tool for content publishing",
  ),
  page2Headline: text("general.onboarding.tutorials.main.page-2.headline", "Topics"),
  page2Description: text(
    "general.onboarding.tutorials.main.page-2.description",
    "To create a #topic, simply insert a hashtag before any word",
  ),
  page3Headline: text("general.onboarding.tutorials.main.page-3.headline", "Monetization"),
  page3Description: text(
    "general.onboarding.tutorials.main.page-3.description",
    "Explore all the ways you can monetize your content through our application",
  ),
  page4Headline: text("general.onboarding.tutorials.main.page-4.headline", "Appointment"),
  page4Description: text(
    "general.onboarding.tutorials.main.page-4.description",
    "Schedule and hold meetings/consultations within your community",
  ),
}
