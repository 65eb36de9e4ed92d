import { configureStore, createSlice, type PayloadAction } from "@reduxjs/toolkit"
import { useDispatch, useSelector } from "react-redux"

type Timer = ReturnType<typeof setTimeout>

type ModalState = {
  modalVisible: boolean
  /** Shows the dialog again when it fires. */
  timerId?: Timer
}

const initialState: ModalState = { modalVisible: false }

/** The dialog that asks a guest to register. */
export const modalSlice = createSlice({
  name: "modal",
  initialState,
  reducers: {
    show: ({ timerId }): ModalState => {
      clearTimeout(timerId)
      return { modalVisible: true }
    },
    /** Without a timer of its own, it leaves the one that waits. */
    hide: ({ timerId }, { payload: timer }: PayloadAction<Timer | undefined>): ModalState => {
      if (timer !== undefined) clearTimeout(timerId)
      return { modalVisible: false, timerId: timer ?? timerId }
    },
    stopTimer: ({ timerId }): ModalState => {
      clearTimeout(timerId)
      return { modalVisible: false }
    },
  },
})

export const { show, hide, stopTimer } = modalSlice.actions

/** What the whole application shares beside its data. */
export const store = configureStore({
  reducer: { modal: modalSlice.reducer },
  middleware: (getDefault) => getDefault({ immutableCheck: false, serializableCheck: false }),
  devTools: false,
})

type StoreState = ReturnType<typeof store.getState>
type StoreDispatch = typeof store.dispatch

export const useAppSelector = useSelector.withTypes<StoreState>()
export const useAppDispatch = useDispatch.withTypes<StoreDispatch>()

export const selectVisible = ({ modal }: StoreState): boolean => modal.modalVisible

const REST = 120_000

/** The guest has closed the dialog: it comes again after a while. */
export const hideWithNextFireTimeout = (dispatch: StoreDispatch): void => {
  const timer = setTimeout(() => dispatch(show()), REST)
  dispatch(hide(timer))
}
