import { CONSISTENT_URLS } from "@/foundation"

/** Returns the sign-in tutorial for users who come from a campaign. */
export const findTutorial = (campaign?: string): string | undefined =>
  campaignTutorials.find(([word]) => campaign?.includes(word))?.[1]

const campaignTutorials = [[CONSISTENT_URLS.WELCOME1.campaign, "Welcome1"]] as const
