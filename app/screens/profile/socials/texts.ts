/*
 * Provides the wording for the links to other sites: a headline and three tables with the name,
 * the editing prompt and the accepted examples of each site. The tables share the same seven keys,
 * which SocialLinks also uses to read the user's field and to choose the icon. A new site
 * therefore needs an entry in each table, under the key that the profile data uses.
 */
import { text } from "@/foundation"

/**
 * Kept apart from the tables below, because the headline belongs to the whole section and isn't
 * looked up by site.
 */
export const texts = {
  headline: text("member.profile.socials.headline", "Social media profiles"),
}

/** The name of each site. */
export const names = {
  fbProfile: text("member.profile.socials.fbProfile", "Facebook"),
  instagramProfile: text("member.profile.socials.instagramProfile", "Instagram"),
  snapchatProfile: text("member.profile.socials.snapchatProfile", "Snapchat"),
  twitterProfile: text("member.profile.socials.twitterProfile", "Twitter"),
  mediumProfile: text("member.profile.socials.mediumProfile", "Medium"),
  personalSite: text("member.profile.socials.personalSite", "Personal Site"),
  linkedInProfile: text("member.profile.socials.linkedInProfile", "LinkedIn"),
}

/**
 * Prompts shown in the editor of a link. The wording asks for a whole link and not a username,
 * which fits the examples below; those appear only after the input was found invalid, with a line
 * break before each link so that they can be compared one by one.
 */
export const descriptions = {
  fbProfile: text(
    "member.profile.socials.fbProfileDescription",
    "Paste the link to your Facebook page here:",
  ),
  instagramProfile: text(
    "member.profile.socials.instagramProfileDescription",
    "Paste the link to your Instagram profile here:",
  ),
  snapchatProfile: text(
    "member.profile.socials.snapchatProfileDescription",
    "Paste your Snapchat URL here:",
  ),
  twitterProfile: text(
    "member.profile.socials.twitterProfileDescription",
    "Paste the link to your Twitter profile here:",
  ),
  mediumProfile: text(
    "member.profile.socials.mediumProfileDescription",
    "Paste the link to your Medium profile here:",
  ),
  personalSite: text(
    "member.profile.socials.personalSiteDescription",
    "Paste the link to your website here:",
  ),
  linkedInProfile: text(
    "member.profile.socials.linkedInProfileDescription",
    "Paste the link to your LinkedIn profile here:",
  ),
}

/** Links that would be accepted. */
export const examples = {
  fbProfile: text(
    "member.profile.socials.fbProfileExample",
    "It should look like this:\nhttps://facebook.com/username\nhttps://fb.com/username\nhttps://facebook.com/123456789012345\nhttps://facebook.com/profile.php?id=123456789012345",
  ),
  instagramProfile: text(
    "member.profile.socials.instagramProfileExample",
    "It should look like this:\nhttps://instagram.com/username\nhttps://instagr.am/username",
  ),
  snapchatProfile: text(
    "member.profile.socials.snapchatProfileExample",
    "It should look like this:\nhttps://snapchat.com/add/username",
  ),
  twitterProfile: text(
    "member.profile.socials.twitterProfileExample",
    "It should look like this:\nhttps://twitter.com/username\nhttps://twitter.com/@username",
  ),
  mediumProfile: text(
    "member.profile.socials.mediumProfileExample",
    "It should look like this:\nhttps://medium.com/@username",
  ),
  personalSite: text(
    "member.profile.socials.personalSiteExample",
    "It should look like this:\nhttps://example.com",
  ),
  linkedInProfile: text(
    "member.profile.socials.linkedInProfileExample",
    "It should look like this:\nhttps://linkedin.com/in/username\nhttps://linkedin.com/profile/username\nhttps://linkedin.com/pub/username",
  ),
}
