/*
 * Draws the top area of a profile: a video, picture or initials in the middle, the follower count
 * at the bottom and, for other users, when they were last seen. The owner gets two buttons that
 * pick a video or picture, whose upload ends in updateProfile; others get FollowButton. While
 * either upload runs, a loader takes the place of the portrait.
 */
import { StyleSheet, View } from "react-native"
import { VideoPlayer } from "@/chat-views"
import { useApi, useUpload } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, failureAlert, getVerificationStatus, isOnline, SCALE } from "@/foundation"
import {
  Avatar,
  CircleButton,
  Image,
  Loader,
  type StyleBlocks,
  Text,
  usePicture,
  useStyles,
} from "@/ui"
import { useFormattedDate } from "@/ui/hooks"
import type { ProfileProps } from "../ProfileProps"
import { FollowButton } from "./FollowButton"
import { texts } from "./texts"

/** The introduction or the picture of the user, with the number of followers. */
export const ProfileMedia = ({ user, isOwn }: ProfileProps) => {
  const [styles] = useStyles([blocks])
  const updateProfile = useApi("updateProfile")
  // The key joins purpose and user id, such as "avatar 42" beside "intro 42", so the two uploads
  // of one user stay apart. A failed profile update ends in an alert here.
  const photo = useUpload(`avatar ${user.id}`, (avatar) =>
    updateProfile({ avatar }).catch(failureAlert),
  )
  const video = useUpload(
    `intro ${user.id}`,
    (intro) => updateProfile({ intro }).catch(failureAlert),
    VIDEO,
  )
  // The bottom strip lies over the portrait. With box-none it lets touches through to the video
  // while its own buttons still react. A missing follower count is shown as 0.
  return (
    <View style={styles.area}>
      {photo.loading || video.loading ? <Loader size="large" /> : <Portrait user={user} />}
      {!isOwn && <LastSeen user={user} />}
      <View pointerEvents="box-none" style={styles.bottom}>
        <Text style={styles.label}>{texts.followers({ count: user.followersCount ?? 0 })}</Text>
        {isOwn ? (
          <View style={styles.buttons}>
            <CircleButton
              icon="videocamera-bold"
              iconSize={24}
              action={{ label: common.chooseVideo(), onPress: video.pick }}
            />
            <CircleButton
              icon="camera-bold"
              iconSize={20}
              action={{ label: common.choosePicture(), onPress: photo.pick }}
            />
          </View>
        ) : (
          <FollowButton user={user} />
        )}
      </View>
    </View>
  )
}

/**
 * Chooses by precedence: an introduction wins over a picture, and a picture over the initials.
 * With an introduction, the avatar moves to a small corner badge that ignores touches.
 */
const Portrait = ({ user }: { user: User }) => {
  const [styles] = useStyles([blocks])
  const { intro, avatar, visibleAs } = user
  // Runs before the branches, although only one of them uses it, because React needs the same
  // hooks in each render.
  const [picture, onError] = usePicture(avatar)
  const isVerified = getVerificationStatus(user)
  if (intro) {
    return (
      <>
        <VideoPlayer source={{ uri: intro }} paused controls={false} showControlsMs={2000} />
        <View pointerEvents="none" style={styles.corner}>
          <Avatar
            size={38}
            rounded
            title={visibleAs}
            source={{ uri: avatar }}
            isVerified={isVerified}
          />
        </View>
      </>
    )
  }
  if (picture) {
    return <Image source={picture} onError={onError} resizeMode="cover" style={blocks.picture} />
  }
  // The size shrinks as SCALE grows: 160 at a SCALE of 1, 80 at 2.
  return (
    <View style={styles.initials}>
      <Avatar size={160 / SCALE} rounded title={visibleAs} containerStyle={blocks.disc} />
    </View>
  )
}

const LastSeen = ({ user: { lastSeen } }: { user: User }) => {
  const [styles] = useStyles([blocks])
  // Called even without a date, since a hook may not come after the early return below.
  const date = useFormattedDate(lastSeen)
  if (!lastSeen) return null
  return (
    <View pointerEvents="none" style={styles.top}>
      <Text style={styles.label}>
        {isOnline(lastSeen) ? common.online() : `${common.lastSeen()} ${date}`}
      </Text>
    </View>
  )
}

const VIDEO = { cropping: false, mediaType: "video" } as const

/**
 * The area is 240 high at a SCALE of 1 and 360 at 2. In bottom, top has to follow the spread of
 * absoluteFill: "auto" replaces its 0, so the strip is only as high as its contents and sits at
 * the lower edge.
 */
const blocks = {
  area: {
    // Leaves space in the middle if large letters move the button below the number of followers.
    height: 120 + 120 * SCALE,
    justifyContent: "center",
    // Without the space that other contents have below the header.
    marginTop: -8,
    backgroundColor: "$neutralLightestColor",
  },
  picture: { width: "100%", height: "100%" },
  initials: { alignItems: "center" },
  disc: { backgroundColor: "#fff" },
  corner: { position: "absolute", top: 12, left: 16 },
  top: { position: "absolute", top: 12, right: 16 },
  bottom: {
    ...StyleSheet.absoluteFill,
    top: "auto",
    flexDirection: "row",
    flexWrap: "wrap",
    alignItems: "center",
    justifyContent: "space-between",
    gap: 8,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  // The dark ground makes the text readable on any picture.
  label: {
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: 14,
    backgroundColor: "rgba(0, 18, 33, .6)",
    color: "#fff",
    fontSize: "$smallFontSize",
  },
  // Stay at the end if large letters move them below the number of followers.
  buttons: { flexDirection: "row", gap: 8, marginLeft: "auto" },
} satisfies StyleBlocks
