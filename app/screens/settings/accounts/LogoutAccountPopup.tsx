/*
 * Shows a checklist of the stored accounts and passes the checked ids to logOut. The ids come from
 * useAccountIds, and a loader stands in for the list until they are there. The selection lives in
 * this component, and both the row for all accounts and the single rows write to it. While the
 * logout runs, the checkboxes are locked and the button shows its progress.
 */
import { Fragment, useState } from "react"
import { ScrollView, View } from "react-native"
import { useApiWithState } from "@/data/hooks"
import { failureAlert } from "@/foundation"
import { Button, Checkbox, Loader, RenderedSeparator, type StyleBlocks, useStyles } from "@/ui"
import { AccountPopup } from "./AccountPopup"
import { logOut } from "./logOut"
import { AccountLabel, IconLabel, rowStyle, separatorStyle } from "./rows"
import { texts } from "./texts"
import { useAccountIds } from "./useAccountIds"

/** Lets the user choose the accounts to log out of. */
export const LogoutAccountPopup = ({ onClose }: { onClose: () => void }) => {
  const [styles] = useStyles([blocks])
  const ids = useAccountIds()
  // May hold the very array that useAccountIds returned, so it is replaced and never changed in
  // place.
  const [selected, setSelected] = useState<readonly string[]>([])
  // The logOut of this folder takes a list of ids; the one in the parent folder takes none.
  const [runLogOut, isLoggingOut] = useApiWithState(logOut)
  // Comparing lengths is enough because toggle never adds an id twice. With three accounts, two
  // checked give 2 === 3, so false; the third makes it true. While the ids are loading, the
  // comparison with undefined is false.
  const isAll = selected.length === ids?.length
  const toggle = (id: string) =>
    setSelected(selected.includes(id) ? selected.filter((it) => it !== id) : [...selected, id])
  // The failure arrives as a value, so the popup closes after an error too. It also closes when
  // the user declines to delete unsent messages, since logOut then simply returns.
  const confirm = async () => {
    const [, failure] = await runLogOut(selected)
    if (failure) failureAlert(failure)
    onClose()
  }
  // Shared by the row for all accounts and the single rows, so that they look alike and lock
  // together.
  const mark = { size: 22, disabled: isLoggingOut, containerStyle: rowStyle, checkboxStyle: ROUND }
  return (
    <AccountPopup title={texts.loggingOut()} onClose={onClose}>
      {ids ? (
        <ScrollView testID="room_friends_list">
          <Checkbox {...mark} isChecked={isAll} onChange={() => setSelected(isAll ? [] : ids)}>
            <IconLabel icon="leave-bold" title={texts.allAccounts()} />
          </Checkbox>
          {ids.map((id) => (
            <Fragment key={id}>
              <RenderedSeparator containerStyle={separatorStyle} />
              <Checkbox {...mark} isChecked={selected.includes(id)} onChange={() => toggle(id)}>
                <AccountLabel id={id} />
              </Checkbox>
            </Fragment>
          ))}
        </ScrollView>
      ) : (
        <Loader />
      )}
      <View style={styles.footer}>
        <Button
          rounded
          color="primary"
          title={texts.logOut()}
          disabled={selected.length === 0}
          loading={isLoggingOut}
          onPress={confirm}
          titleStyle={blocks.title}
        />
      </View>
    </AccountPopup>
  )
}

/**
 * More than half of the box's size of 22, which turns the square into a circle.
 */
const ROUND = { borderRadius: 50 }

const blocks = {
  footer: { padding: 16 },
  title: { textTransform: "uppercase" },
} satisfies StyleBlocks
