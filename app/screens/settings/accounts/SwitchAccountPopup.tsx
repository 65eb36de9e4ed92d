/*
 * Lists the stored accounts as radio buttons and switches to the one that is pressed, or offers to
 * add another. The first press fills the chosen state, which moves the mark, shows a loader in
 * that row and locks the rows and the add button. Closing goes through a local function that
 * records it in a ref, so that a switch still under way can find out that the popup is gone.
 */
import { Fragment, useRef, useState } from "react"
import { ScrollView } from "react-native"
import { useApi } from "@/data/hooks"
import { switchAccountAlert } from "@/foundation"
import { switchAccount } from "@/screens/session"
import { Loader, Radio, RenderedSeparator, TouchableHighlight } from "@/ui"
import { AccountPopup } from "./AccountPopup"
import { AccountLabel, IconLabel, rowStyle, separatorStyle } from "./rows"
import { texts } from "./texts"
import { useAccountIds } from "./useAccountIds"

/** Lists the accounts of this device. A press on one opens it. */
export const SwitchAccountPopup = ({ onClose }: { onClose: () => void }) => {
  const ids = useAccountIds()
  const endSession = useApi("destroySession")
  // Undefined until a row is pressed. Until then the mark stands at ids[0], the current account.
  const [chosen, setChosen] = useState<string>()
  // On a slow network, the user can close the popup before the service has answered.
  const isClosed = useRef(false)
  // Sets the ref before telling the owner, so that choose does not call onClose a second time when
  // its wait ends.
  const close = () => {
    isClosed.current = true
    onClose()
  }
  // For the ids a and b, with a current, a press on a skips the switch and just closes, while a
  // press on b waits for switchAccount. The callback reads the ref at the time it is called; a
  // state value would be frozen at the render in which the press happened.
  const choose = async (id: string) => {
    setChosen(id)
    if (id !== ids?.[0]) await switchAccount(id, () => !isClosed.current)
    if (!isClosed.current) close()
  }
  return (
    <AccountPopup title={texts.switchAccount()} onClose={close}>
      {ids ? (
        <ScrollView role="radiogroup" aria-label={texts.switchAccount()} testID="room_friends_list">
          {ids.map((id) => (
            <Fragment key={id}>
              <Radio
                size={22}
                isChecked={id === (chosen ?? ids[0])}
                isDisabled={chosen !== undefined}
                onChange={() => choose(id)}
                containerStyle={rowStyle}
              >
                <AccountLabel id={id} isOpening={id === chosen} />
              </Radio>
              <RenderedSeparator containerStyle={separatorStyle} />
            </Fragment>
          ))}
        </ScrollView>
      ) : (
        <Loader />
      )}
      <TouchableHighlight
        disabled={chosen !== undefined}
        onPress={() => switchAccountAlert(() => endSession("partial"), close)}
        style={addStyle}
      >
        <IconLabel icon="plus-bold" title={texts.addAccount()} />
      </TouchableHighlight>
    </AccountPopup>
  )
}

/**
 * The spread has to come first, so that the column replaces the reversed row. In a column,
 * justifyContent centres the label within the row's minimum height.
 */
const addStyle = { ...rowStyle, flexDirection: "column", justifyContent: "center" } as const
