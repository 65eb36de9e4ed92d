/*
 * Lists a user's links to other sites, where a tap edits the link on one's own profile and opens
 * it on another's. Both paths get their rules from getSocialLinkJSONSchema, and the site key
 * selects the user's field, the texts and the icon alike.
 */
import { useApi } from "@/data/hooks"
import { getSocialLinkJSONSchema } from "@/data/protocol"
import { errorAlert, errors, openWebPage, SOCIALS, type SocialType } from "@/foundation"
import { editValue } from "@/screens/edit"
import { Icon, ParsedText, SettingsRow, type StyleBlocks } from "@/ui"
import type { ProfileProps } from "../ProfileProps"
import { ProfileSection } from "../ProfileSection"
import { descriptions, examples, names, texts } from "./texts"

/** Links to the user's profiles on other sites. */
export const SocialLinks = ({ user, isOwn }: ProfileProps) => {
  const updateProfile = useApi("updateProfile")
  // The owner also sees sites without a link, in order to add one; others see just the filled
  // ones, or no section at all.
  const shown = isOwn ? SOCIALS : SOCIALS.filter((site) => user[site])
  if (!shown.length) return null

  const edit = (site: SocialType) =>
    editValue({
      title: names[site](),
      description: descriptions[site](),
      value: user[site] ?? "",
      schema: getSocialLinkJSONSchema(site),
      inputProps: { autoCapitalize: "none", keyboardType: "url" },
      renderHint: ({ error }) =>
        error && <ParsedText style={blocks.example}>{examples[site]()}</ParsedText>,
      // The site is the field's name, so only that link is sent, as in { personalSite: link }.
      save: (link) => updateProfile({ [site]: link }),
    })
  const open = (site: SocialType) => {
    // A link that can't be opened ends in the alert below.
    const link = getSocialLinkJSONSchema(site).cast(user[site])
    openWebPage(link ?? "").catch(() => errorAlert({ body: errors.socialURL() }))
  }
  return (
    <ProfileSection title={texts.headline()}>
      {shown.map((site) => (
        <SettingsRow
          key={site}
          text={names[site]()}
          description={user[site]}
          onPress={() => (isOwn ? edit(site) : open(site))}
          actionElement={<Icon name={site} size={38} />}
        />
      ))}
    </ProfileSection>
  )
}

const blocks = { example: { color: "$neutralColor" } } satisfies StyleBlocks
