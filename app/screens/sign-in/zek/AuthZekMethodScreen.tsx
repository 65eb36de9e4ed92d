/*
 * Collects a role, a user name and a password and exchanges them for a code at the identity
 * service. The code and its `state` go to the "AuthVerification" route as parameters, so no
 * account is opened here. The inputs live in component state, and `logIn` serves both the button
 * and the submit key of the password field. Signing up takes another path: `signUp` opens the
 * service's own page and uses none of the inputs.
 */
import { useState } from "react"
import { View } from "react-native"
import { useApiWithState } from "@/data/hooks"
import {
  controls,
  errorAlert,
  failureMessage,
  REFERRAL_LINK,
  SCALE,
  TabStorage,
} from "@/foundation"
import { HttpError } from "@/platform/http"
import { Navigation, useScreenFocus } from "@/platform/navigation"
import {
  Button,
  ButtonGroup,
  Header,
  Icon,
  InputWithLabel,
  type StyleBlocks,
  Text,
  TouchableOpacity,
  TranslatedText,
  useStyles,
} from "@/ui"
import { useLocale } from "@/ui/hooks"
import { SignInScreen } from "../SignInScreen"
import { type Credentials, signIn, signUp, type ZekLocale } from "./identityService"
import { texts } from "./texts"

/**
 * Signs the user in with a user name and a password at the identity service, or opens its sign-up
 * page.
 */
export const AuthZekMethodScreen = () => {
  const [styles] = useStyles([blocks])
  // Maps the app's locale to the two that the service accepts: "zh-Hans" becomes "zh-CN", and
  // every other locale becomes "en".
  const locale: ZekLocale = useLocale() === "zh-Hans" ? "zh-CN" : "en"
  const [username, setUsername] = useState("")
  const [password, setPassword] = useState("")
  // Starts with citizen, so a request has a role even if the user never touches the buttons.
  const [role, setRole] = useState<Credentials["role"]>("c")
  const [isPasswordVisible, setPasswordVisible] = useState(false)
  // `start` resolves with a pair of result and failure, which `logIn` takes apart. `failure` is
  // the same outcome as state, for `SignInScreen`.
  const [start, loading, failure] = useApiWithState(signIn)
  const { isFocused } = useScreenFocus()
  // Read once, when the screen mounts, so the press handler has the link at hand and can call
  // `signUp` directly.
  const [referralLink] = useState(() => TabStorage.getItem(REFERRAL_LINK))
  const isComplete = Boolean(username && password)

  const logIn = async () => {
    // The submit key of the keyboard gets here even while the button is disabled, so the check is
    // repeated. A second request during the first would also store a new `state` in `beginSignIn`,
    // and the earlier one would no longer match.
    if (!isComplete || loading) return
    const [verification, refusal] = await start({ username, password, role, locale })
    // A refusal is reported without asking for the focus; only the navigation depends on it.
    if (refusal) errorAlert({ body: describeRefusal(refusal) })
    // The user may have gone back meanwhile.
    else if (verification && isFocused()) Navigation.navigate("AuthVerification", verification)
  }
  // The order of the two role buttons must match `ROLES`, because the index is the only link
  // between them: 0 is citizen and "c", 1 is merchant and "m".
  return (
    <SignInScreen
      failure={failure}
      header={
        <Header
          backType="ARROW"
          testID="auth_zek_header"
          rightComponent={<LanguageButton locale={locale} />}
          containerStyle={blocks.header}
        />
      }
      footer={
        <Button
          color="primary"
          title={texts.login()}
          onPress={logIn}
          loading={loading}
          disabled={!isComplete}
          buttonStyle={blocks.button}
          titleStyle={blocks.buttonTitle}
        />
      }
    >
      <Text role="heading" style={styles.title}>
        {texts.login()}
      </Text>
      <Text style={styles.description}>{texts.description()}</Text>
      <View style={styles.signUp}>
        <TranslatedText
          id="auth.zekMethod.dontHaveAnAccount"
          components={{
            0: (
              <Text role="link" onPress={() => signUp(locale, referralLink)} style={styles.link} />
            ),
          }}
        />
      </View>
      <Text style={styles.role}>{texts.iam()}</Text>
      <ButtonGroup
        buttons={[texts.citizen(), texts.merchant()]}
        selectedIndex={ROLES.indexOf(role)}
        onPress={(index) => setRole(ROLES[index]!)}
        containerStyle={blocks.roles}
      />
      <InputWithLabel
        title={texts.username()}
        value={username}
        onChangeText={setUsername}
        autoFocus
        inputMode="email"
        autoComplete="email"
        autoCapitalize="none"
      />
      <InputWithLabel
        containerStyle={blocks.password}
        title={texts.password()}
        value={password}
        onChangeText={setPassword}
        onSubmitEditing={logIn}
        secureTextEntry={!isPasswordVisible}
        autoComplete="current-password"
        autoCapitalize="none"
        rightIcon={
          <Icon
            name={isPasswordVisible ? "eye-filled" : "eye-crossed"}
            size={24}
            color="$neutralColor"
            accessibilityLabel={
              isPasswordVisible ? controls.hidePassword() : controls.showPassword()
            }
            onPress={() => setPasswordVisible(!isPasswordVisible)}
          />
        }
      />
    </SignInScreen>
  )
}

/**
 * Receives the mapped locale, not the app's own, so it shows what the service will be asked for:
 * "ZH-CN" for simplified Chinese and "EN" for all other languages.
 */
const LanguageButton = ({ locale }: { locale: ZekLocale }) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="auth_zek_header_lang"
      onPress={() => Navigation.navigate("SettingsLanguage")}
      style={styles.language}
    >
      <Icon name={locale === "en" ? "en" : "zh-cn"} size={24} />
      <Text style={styles.locale}>{locale.toUpperCase()}</Text>
    </TouchableOpacity>
  )
}

/**
 * Words the two refusals that the user can correct in the form. Everything else, including a
 * failure that isn't an `HttpError`, gets the general text of `failureMessage`.
 */
const describeRefusal = (failure: unknown): string => {
  // An `HttpError` can lack a response, for example if no answer arrived. The code is then
  // undefined and matches neither case below.
  const code = failure instanceof HttpError ? failure.response?.data?.code : undefined
  if (code === "USER_NOT_FOUND") return texts.userNotFound()
  if (code === "NotAuthorizedException") return texts.notAuthorized()
  return failureMessage(failure)
}

/** The identity service's codes for citizens and merchants. */
const ROLES: readonly Credentials["role"][] = ["c", "m"]

/**
 * `View` and `Text` get these through `useStyles`, while props such as `containerStyle` and
 * `buttonStyle` get the raw blocks. The button grows with the text size: with a `SCALE` of 1.5 its
 * minimum height is 60.
 */
const blocks = {
  header: { backgroundColor: "#fff", borderBottomWidth: 0 },
  language: { flexDirection: "row", alignItems: "center", gap: 8, minHeight: 40, padding: 8 },
  locale: { color: "$darkColor", fontSize: "$smallUpFontSize" },
  title: { color: "$darkColor", fontSize: "$extraLargeFontSize", fontWeight: "bold" },
  description: { marginTop: 8, color: "$secondaryColor" },
  signUp: { marginTop: 8 },
  link: { color: "$primaryColor", fontWeight: "bold" },
  role: { marginTop: 24, marginBottom: 8, color: "$secondaryColor" },
  roles: {
    marginBottom: 24,
    marginHorizontal: 0,
    borderWidth: 1,
    borderColor: "$primaryColor",
  },
  password: { marginTop: 12 },
  button: { minHeight: 40 * SCALE },
  buttonTitle: { fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
