import { configureStore, createSlice, type PayloadAction } from "@reduxjs/toolkit"
import { useDispatch, useSelector } from "react-redux"

type Timer = ReturnType<typeof setTimeout>

type ModalState = {
  modalVisible: boolean
  /** The timer that opens the dialog again. */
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
    /** Without a new timer, the running one is kept. */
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

/** The state that screens share and that isn't stored in the database. */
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

const PAUSE = 120_000

/** Closes the dialog and opens it again later. */
export const hideWithNextFireTimeout = (dispatch: StoreDispatch): void => {
  const timer = setTimeout(() => dispatch(show()), PAUSE)
  dispatch(hide(timer))
}
