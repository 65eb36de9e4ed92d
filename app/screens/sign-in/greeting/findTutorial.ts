import { CONSISTENT_URLS } from "@/foundation"

/** The sign-in tutorial for people whom this campaign has brought. */
export const findTutorial = (campaign?: string): string | undefined =>
  campaignTutorials.find(([word]) => campaign?.includes(word))?.[1]

const campaignTutorials = [[CONSISTENT_URLS.WELCOME1.campaign, "Welcome1"]] as const
