import { View } from "react-native"
import { useGuestHandler } from "@/data/hooks"
import type { User } from "@/data/protocol"
import {
  common,
  DistributeType,
  distribute,
  getUserTitle,
  openOwnPage,
  REFERRAL_PROGRAM_URL,
} from "@/foundation"
import { LinkRow, type StyleBlocks, useStyles } from "@/ui"
import { EarnedRow } from "./EarnedRow"
import { TextWithLink } from "./TextWithLink"
import { texts } from "./texts"

/** The link with which the user can invite other creators, and the earnings from doing so. */
export const Referrals = ({ viewer, total }: ReferralsProps) => {
  const [styles] = useStyles([blocks])
  const { guestHandler } = useGuestHandler()
  const link = viewer?.profileLink
  const share = guestHandler(() => {
    if (!viewer || !link) return
    const params = { userName: viewer.name ?? "", title: getUserTitle(viewer), link }
    distribute(DistributeType.SHARE, { message: "profileShareMessage", params })
  })
  return (
    <>
      <View style={styles.link}>
        <LinkRow
          text={texts.profileLink()}
          description={link}
          icon="chain-bold"
          iconAction={{ label: common.share(), onPress: share }}
          onPress={share}
        />
      </View>
      <TextWithLink
        text={texts.referralDescription()}
        link={texts.learnMore()}
        onPress={() => openOwnPage(REFERRAL_PROGRAM_URL)}
      />
      <EarnedRow title={texts.lifetimesReferrals()} total={total} page="referrals" />
    </>
  )
}

type ReferralsProps = { viewer?: User; total?: number }

const blocks = {
  // The row has its own padding, and reacts to presses up to the edges of the screen.
  link: { marginHorizontal: -16 },
} satisfies StyleBlocks
