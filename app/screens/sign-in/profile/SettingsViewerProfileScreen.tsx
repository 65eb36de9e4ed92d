/*
 * Collects a name and an optional picture and hands both to saveProfile, which also decides what
 * opens next. The typed text and the picture address are local state, seeded once from the viewer.
 * The upload runs independently of the form: a picture that arrives before submitting goes along
 * with the name, a later one is sent on its own, and isSaved tells the two cases apart. After a
 * refusal the form stays open with what was typed.
 */
import { useRef, useState } from "react"
import { useApi, useApiWithState, useGetViewer, useUpload } from "@/data/hooks"
import {
  common,
  failureAlert,
  getVerificationStatus,
  MAX_USER_NAME_LENGTH,
  user,
} from "@/foundation"
import { useRouteParameters } from "@/platform/navigation"
import { useAskBeforeLeaving } from "@/platform/updates"
import {
  Avatar,
  Button,
  Icon,
  Input,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { refusalAlert } from "../refusal"
import { SignInScreen } from "../SignInScreen"
import { saveProfile } from "./saveProfile"
import { texts } from "./texts"

/** Asks a new user for a name and an optional picture. */
export const SettingsViewerProfileScreen = () => {
  const [styles, themeValue] = useStyles([blocks])
  // Keeps the viewer of the first render, so that a later change of the viewer doesn't alter the
  // upload key, the headline or the name that the typed text is compared with.
  const [viewer] = useState(useGetViewer(false).data)
  const [typed, setTyped] = useState(viewer?.name ?? "")
  // Trims the ends only: "  Ann  Lee " is saved as "Ann  Lee", while the field keeps the text as
  // typed.
  const name = typed.trim()
  const [avatar, setAvatar] = useState(viewer?.avatar ?? undefined)
  const updateProfile = useApi("updateProfile")
  /** The name can be saved before the picture has arrived. */
  const isSaved = useRef(false)
  const { pick: pickPicture, loading: isUploading } = useUpload(
    `avatar ${viewer?.id}`,
    (address) => {
      setAvatar(address)
      // The profile request has already started without this picture, so the picture needs a
      // request of its own.
      if (isSaved.current) updateProfile({ avatar: address }).catch(failureAlert)
    },
  )

  const goal = useRouteParameters("SettingsViewerProfile")
  const [save, isSaving, failure] = useApiWithState(saveProfile)
  // The untrimmed text is compared, so even an added space counts as a change. The question is off
  // while saving, because saveProfile itself leaves the screen.
  useAskBeforeLeaving(typed !== (viewer?.name ?? "") && !isSaving)
  const submit = async () => {
    // The submit key of the keyboard also ends up here, so disabling the button isn't enough.
    if (!name || isSaving) return
    // Set before the request rather than after it: a picture that arrives while the request is
    // under way isn't in its body, and would otherwise be lost.
    isSaved.current = true
    const [, refusal] = await save({ name, ...(avatar && { avatar }) }, goal)
    if (!refusal) return
    // The next attempt carries the picture itself, so an upload that ends now only has to update
    // the state.
    isSaved.current = false
    refusalAlert(refusal)
  }

  return (
    <SignInScreen
      testID="settings_screen"
      failure={failure}
      footer={
        <Button
          color="primary"
          testID="next_button"
          title={texts.buttonActionText()}
          onPress={submit}
          loading={isSaving}
          disabled={!name}
          buttonStyle={blocks.button}
          titleStyle={blocks.buttonTitle}
        />
      }
    >
      {!viewer?.name && (
        <Text h3 testID="your_name_text" style={styles.headline}>
          {texts.headline()}
        </Text>
      )}
      <TouchableOpacity
        accessibilityLabel={common.photoOrVideo()}
        onPress={pickPicture}
        style={styles.picture}
      >
        {avatar || isUploading ? (
          <Avatar
            size={120}
            rounded
            source={{ uri: avatar }}
            loading={isUploading}
            loaderProps={{ size: "large", color: themeValue("$neutralColor") }}
            isVerified={getVerificationStatus(viewer)}
          />
        ) : (
          <Icon name="camera-bold" size={50} noScale color="$primaryColor" />
        )}
      </TouchableOpacity>
      <Text style={styles.label}>{user.name()}</Text>
      <Input
        testID="username_input"
        accessibilityLabel={user.name()}
        placeholder={user.name()}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={submit}
        maxLength={MAX_USER_NAME_LENGTH}
        autoComplete="name"
        returnKeyType="next"
      />
    </SignInScreen>
  )
}

/**
 * The radius of the picture is half its side of 120, which gives the placeholder the same round
 * shape as the avatar.
 */
const blocks = {
  headline: { color: "$darkColor", textAlign: "center" },
  picture: {
    alignItems: "center",
    justifyContent: "center",
    alignSelf: "center",
    width: 120,
    height: 120,
    marginVertical: 24,
    borderRadius: 60,
    backgroundColor: "$neutralLightestColor",
  },
  label: { color: "$neutralColor", fontSize: "$smallFontSize" },
  button: { minHeight: 50 },
  buttonTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
