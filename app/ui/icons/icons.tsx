/*
 * Maps the names used in the app to SVG shapes. The `?raw` imports deliver each file as text, from
 * which `picture` takes the path, while coloured or composed drawings come ready-made from the
 * neighbouring modules. The elements are created once, when this module loads, and hold only the
 * shapes: `Icon` looks them up by name and adds the surrounding SVG, the size and the colour. The
 * types of valid names are derived from the tables, so a new entry is enough to make its name
 * usable. Names starting with "trash" also make a pressable icon ignore accidental taps.
 */
import arrowSquareRightBoldSvg from "@phosphor-icons/core/bold/arrow-square-right-bold.svg?raw"
import bellBoldSvg from "@phosphor-icons/core/bold/bell-bold.svg?raw"
import bellSlashBoldSvg from "@phosphor-icons/core/bold/bell-slash-bold.svg?raw"
import cameraBoldSvg from "@phosphor-icons/core/bold/camera-bold.svg?raw"
import caretDoubleDownBoldSvg from "@phosphor-icons/core/bold/caret-double-down-bold.svg?raw"
import caretDownBoldSvg from "@phosphor-icons/core/bold/caret-down-bold.svg?raw"
import caretLeftBoldSvg from "@phosphor-icons/core/bold/caret-left-bold.svg?raw"
import chatCircleBoldSvg from "@phosphor-icons/core/bold/chat-circle-bold.svg?raw"
import checkBoldSvg from "@phosphor-icons/core/bold/check-bold.svg?raw"
import checksBoldSvg from "@phosphor-icons/core/bold/checks-bold.svg?raw"
import clockBoldSvg from "@phosphor-icons/core/bold/clock-bold.svg?raw"
import copyBoldSvg from "@phosphor-icons/core/bold/copy-bold.svg?raw"
import databaseBoldSvg from "@phosphor-icons/core/bold/database-bold.svg?raw"
import dotsThreeBoldSvg from "@phosphor-icons/core/bold/dots-three-bold.svg?raw"
import dotsThreeVerticalBoldSvg from "@phosphor-icons/core/bold/dots-three-vertical-bold.svg?raw"
import flagBoldSvg from "@phosphor-icons/core/bold/flag-bold.svg?raw"
import globeBoldSvg from "@phosphor-icons/core/bold/globe-bold.svg?raw"
import hashBoldSvg from "@phosphor-icons/core/bold/hash-bold.svg?raw"
import infoBoldSvg from "@phosphor-icons/core/bold/info-bold.svg?raw"
import linkBoldSvg from "@phosphor-icons/core/bold/link-bold.svg?raw"
import linkBreakBoldSvg from "@phosphor-icons/core/bold/link-break-bold.svg?raw"
import lockSimpleBoldSvg from "@phosphor-icons/core/bold/lock-simple-bold.svg?raw"
import lockSimpleOpenBoldSvg from "@phosphor-icons/core/bold/lock-simple-open-bold.svg?raw"
import magnifyingGlassBoldSvg from "@phosphor-icons/core/bold/magnifying-glass-bold.svg?raw"
import moneyBoldSvg from "@phosphor-icons/core/bold/money-bold.svg?raw"
import plusBoldSvg from "@phosphor-icons/core/bold/plus-bold.svg?raw"
import prohibitBoldSvg from "@phosphor-icons/core/bold/prohibit-bold.svg?raw"
import shareFatBoldSvg from "@phosphor-icons/core/bold/share-fat-bold.svg?raw"
import shareNetworkBoldSvg from "@phosphor-icons/core/bold/share-network-bold.svg?raw"
import shoppingCartSimpleBoldSvg from "@phosphor-icons/core/bold/shopping-cart-simple-bold.svg?raw"
import signOutBoldSvg from "@phosphor-icons/core/bold/sign-out-bold.svg?raw"
import speakerHighBoldSvg from "@phosphor-icons/core/bold/speaker-high-bold.svg?raw"
import speakerSlashBoldSvg from "@phosphor-icons/core/bold/speaker-slash-bold.svg?raw"
import translateBoldSvg from "@phosphor-icons/core/bold/translate-bold.svg?raw"
import trashBoldSvg from "@phosphor-icons/core/bold/trash-bold.svg?raw"
import videoCameraBoldSvg from "@phosphor-icons/core/bold/video-camera-bold.svg?raw"
import waveformBoldSvg from "@phosphor-icons/core/bold/waveform-bold.svg?raw"
import xBoldSvg from "@phosphor-icons/core/bold/x-bold.svg?raw"
import addressBookFillSvg from "@phosphor-icons/core/fill/address-book-fill.svg?raw"
import bellFillSvg from "@phosphor-icons/core/fill/bell-fill.svg?raw"
import bellSlashFillSvg from "@phosphor-icons/core/fill/bell-slash-fill.svg?raw"
import calendarBlankFillSvg from "@phosphor-icons/core/fill/calendar-blank-fill.svg?raw"
import chatCircleFillSvg from "@phosphor-icons/core/fill/chat-circle-fill.svg?raw"
import checkCircleFillSvg from "@phosphor-icons/core/fill/check-circle-fill.svg?raw"
import checkSquareFillSvg from "@phosphor-icons/core/fill/check-square-fill.svg?raw"
import compassFillSvg from "@phosphor-icons/core/fill/compass-fill.svg?raw"
import eyeFillSvg from "@phosphor-icons/core/fill/eye-fill.svg?raw"
import fileFillSvg from "@phosphor-icons/core/fill/file-fill.svg?raw"
import folderFillSvg from "@phosphor-icons/core/fill/folder-fill.svg?raw"
import gearSixFillSvg from "@phosphor-icons/core/fill/gear-six-fill.svg?raw"
import imageFillSvg from "@phosphor-icons/core/fill/image-fill.svg?raw"
import infoFillSvg from "@phosphor-icons/core/fill/info-fill.svg?raw"
import megaphoneFillSvg from "@phosphor-icons/core/fill/megaphone-fill.svg?raw"
import moneyFillSvg from "@phosphor-icons/core/fill/money-fill.svg?raw"
import paperPlaneRightFillSvg from "@phosphor-icons/core/fill/paper-plane-right-fill.svg?raw"
import paperPlaneTiltFillSvg from "@phosphor-icons/core/fill/paper-plane-tilt-fill.svg?raw"
import pauseFillSvg from "@phosphor-icons/core/fill/pause-fill.svg?raw"
import playFillSvg from "@phosphor-icons/core/fill/play-fill.svg?raw"
import sealCheckFillSvg from "@phosphor-icons/core/fill/seal-check-fill.svg?raw"
import sealQuestionFillSvg from "@phosphor-icons/core/fill/seal-question-fill.svg?raw"
import shareFatFillSvg from "@phosphor-icons/core/fill/share-fat-fill.svg?raw"
import shieldStarFillSvg from "@phosphor-icons/core/fill/shield-star-fill.svg?raw"
import shoppingCartSimpleFillSvg from "@phosphor-icons/core/fill/shopping-cart-simple-fill.svg?raw"
import speakerHighFillSvg from "@phosphor-icons/core/fill/speaker-high-fill.svg?raw"
import speakerSlashFillSvg from "@phosphor-icons/core/fill/speaker-slash-fill.svg?raw"
import stopFillSvg from "@phosphor-icons/core/fill/stop-fill.svg?raw"
import userFillSvg from "@phosphor-icons/core/fill/user-fill.svg?raw"
import userPlusFillSvg from "@phosphor-icons/core/fill/user-plus-fill.svg?raw"
import usersThreeFillSvg from "@phosphor-icons/core/fill/users-three-fill.svg?raw"
import videoCameraFillSvg from "@phosphor-icons/core/fill/video-camera-fill.svg?raw"
import walletFillSvg from "@phosphor-icons/core/fill/wallet-fill.svg?raw"
import warningCircleFillSvg from "@phosphor-icons/core/fill/warning-circle-fill.svg?raw"
import warningFillSvg from "@phosphor-icons/core/fill/warning-fill.svg?raw"
import addressBookSvg from "@phosphor-icons/core/regular/address-book.svg?raw"
import arrowBendRightDownSvg from "@phosphor-icons/core/regular/arrow-bend-right-down.svg?raw"
import arrowClockwiseSvg from "@phosphor-icons/core/regular/arrow-clockwise.svg?raw"
import atSvg from "@phosphor-icons/core/regular/at.svg?raw"
import bellSvg from "@phosphor-icons/core/regular/bell.svg?raw"
import bellSlashSvg from "@phosphor-icons/core/regular/bell-slash.svg?raw"
import buildingsSvg from "@phosphor-icons/core/regular/buildings.svg?raw"
import calendarBlankSvg from "@phosphor-icons/core/regular/calendar-blank.svg?raw"
import calendarXSvg from "@phosphor-icons/core/regular/calendar-x.svg?raw"
import caretDoubleDownSvg from "@phosphor-icons/core/regular/caret-double-down.svg?raw"
import caretDownSvg from "@phosphor-icons/core/regular/caret-down.svg?raw"
import caretRightSvg from "@phosphor-icons/core/regular/caret-right.svg?raw"
import chartLineUpSvg from "@phosphor-icons/core/regular/chart-line-up.svg?raw"
import chatCircleSvg from "@phosphor-icons/core/regular/chat-circle.svg?raw"
import chatCircleSlashSvg from "@phosphor-icons/core/regular/chat-circle-slash.svg?raw"
import chatCircleTextSvg from "@phosphor-icons/core/regular/chat-circle-text.svg?raw"
import chatsCircleSvg from "@phosphor-icons/core/regular/chats-circle.svg?raw"
import checkCircleSvg from "@phosphor-icons/core/regular/check-circle.svg?raw"
import clockSvg from "@phosphor-icons/core/regular/clock.svg?raw"
import coinVerticalSvg from "@phosphor-icons/core/regular/coin-vertical.svg?raw"
import compassSvg from "@phosphor-icons/core/regular/compass.svg?raw"
import copySvg from "@phosphor-icons/core/regular/copy.svg?raw"
import creditCardSvg from "@phosphor-icons/core/regular/credit-card.svg?raw"
import currencyCircleDollarSvg from "@phosphor-icons/core/regular/currency-circle-dollar.svg?raw"
import downloadSimpleSvg from "@phosphor-icons/core/regular/download-simple.svg?raw"
import envelopeSimpleSvg from "@phosphor-icons/core/regular/envelope-simple.svg?raw"
import eyeSlashSvg from "@phosphor-icons/core/regular/eye-slash.svg?raw"
import facebookLogoSvg from "@phosphor-icons/core/regular/facebook-logo.svg?raw"
import firstAidKitSvg from "@phosphor-icons/core/regular/first-aid-kit.svg?raw"
import flagSvg from "@phosphor-icons/core/regular/flag.svg?raw"
import flagPennantSvg from "@phosphor-icons/core/regular/flag-pennant.svg?raw"
import flowerSvg from "@phosphor-icons/core/regular/flower.svg?raw"
import gearSixSvg from "@phosphor-icons/core/regular/gear-six.svg?raw"
import globeSvg from "@phosphor-icons/core/regular/globe.svg?raw"
import hamburgerSvg from "@phosphor-icons/core/regular/hamburger.svg?raw"
import handCoinsSvg from "@phosphor-icons/core/regular/hand-coins.svg?raw"
import handshakeSvg from "@phosphor-icons/core/regular/handshake.svg?raw"
import heartSvg from "@phosphor-icons/core/regular/heart.svg?raw"
import heartbeatSvg from "@phosphor-icons/core/regular/heartbeat.svg?raw"
import imageSvg from "@phosphor-icons/core/regular/image.svg?raw"
import imagesSvg from "@phosphor-icons/core/regular/images.svg?raw"
import infoSvg from "@phosphor-icons/core/regular/info.svg?raw"
import instagramLogoSvg from "@phosphor-icons/core/regular/instagram-logo.svg?raw"
import lightbulbSvg from "@phosphor-icons/core/regular/lightbulb.svg?raw"
import linkedinLogoSvg from "@phosphor-icons/core/regular/linkedin-logo.svg?raw"
import listBulletsSvg from "@phosphor-icons/core/regular/list-bullets.svg?raw"
import magnifyingGlassSvg from "@phosphor-icons/core/regular/magnifying-glass.svg?raw"
import mapPinSvg from "@phosphor-icons/core/regular/map-pin.svg?raw"
import mediumLogoSvg from "@phosphor-icons/core/regular/medium-logo.svg?raw"
import megaphoneSvg from "@phosphor-icons/core/regular/megaphone.svg?raw"
import microphoneSvg from "@phosphor-icons/core/regular/microphone.svg?raw"
import minusSvg from "@phosphor-icons/core/regular/minus.svg?raw"
import moneySvg from "@phosphor-icons/core/regular/money.svg?raw"
import notePencilSvg from "@phosphor-icons/core/regular/note-pencil.svg?raw"
import paperclipSvg from "@phosphor-icons/core/regular/paperclip.svg?raw"
import pencilSimpleSvg from "@phosphor-icons/core/regular/pencil-simple.svg?raw"
import pencilSimpleLineSvg from "@phosphor-icons/core/regular/pencil-simple-line.svg?raw"
import playSvg from "@phosphor-icons/core/regular/play.svg?raw"
import plusSvg from "@phosphor-icons/core/regular/plus.svg?raw"
import plusSquareSvg from "@phosphor-icons/core/regular/plus-square.svg?raw"
import prohibitSvg from "@phosphor-icons/core/regular/prohibit.svg?raw"
import pushPinSvg from "@phosphor-icons/core/regular/push-pin.svg?raw"
import pushPinSlashSvg from "@phosphor-icons/core/regular/push-pin-slash.svg?raw"
import qrCodeSvg from "@phosphor-icons/core/regular/qr-code.svg?raw"
import questionSvg from "@phosphor-icons/core/regular/question.svg?raw"
import receiptSvg from "@phosphor-icons/core/regular/receipt.svg?raw"
import shareFatSvg from "@phosphor-icons/core/regular/share-fat.svg?raw"
import shieldCheckSvg from "@phosphor-icons/core/regular/shield-check.svg?raw"
import shieldStarSvg from "@phosphor-icons/core/regular/shield-star.svg?raw"
import signOutSvg from "@phosphor-icons/core/regular/sign-out.svg?raw"
import smileySvg from "@phosphor-icons/core/regular/smiley.svg?raw"
import snapchatLogoSvg from "@phosphor-icons/core/regular/snapchat-logo.svg?raw"
import soccerBallSvg from "@phosphor-icons/core/regular/soccer-ball.svg?raw"
import speakerHighSvg from "@phosphor-icons/core/regular/speaker-high.svg?raw"
import speakerSlashSvg from "@phosphor-icons/core/regular/speaker-slash.svg?raw"
import squaresFourSvg from "@phosphor-icons/core/regular/squares-four.svg?raw"
import stethoscopeSvg from "@phosphor-icons/core/regular/stethoscope.svg?raw"
import trashSvg from "@phosphor-icons/core/regular/trash.svg?raw"
import twitterLogoSvg from "@phosphor-icons/core/regular/twitter-logo.svg?raw"
import userSvg from "@phosphor-icons/core/regular/user.svg?raw"
import userCircleSvg from "@phosphor-icons/core/regular/user-circle.svg?raw"
import userPlusSvg from "@phosphor-icons/core/regular/user-plus.svg?raw"
import usersSvg from "@phosphor-icons/core/regular/users.svg?raw"
import usersThreeSvg from "@phosphor-icons/core/regular/users-three.svg?raw"
import videoCameraSvg from "@phosphor-icons/core/regular/video-camera.svg?raw"
import walletSvg from "@phosphor-icons/core/regular/wallet.svg?raw"
import wrenchSvg from "@phosphor-icons/core/regular/wrench.svg?raw"
import { type Drawing, mirrored, picture } from "./drawing"
import { chinese, english } from "./flags"
import {
  banRed,
  calendarDollar,
  collapse,
  emojiPlus,
  errorOrange,
  expand,
  hashtagSquare,
  hashtagSquareFilled,
  home,
  homeFilled,
  logo,
  moneyBag,
  moneyPlus,
  patient,
  suggestedMessages,
} from "./ownDrawings"
import { amex, applePay, googlePay, mastercard, unionpay, visa } from "./paymentMarks"
import {
  envelopeBack,
  envelopeCover,
  envelopeFront,
  envelopePreview,
  redEnvelope,
  redEnvelopeBold,
  redEnvelopeFilled,
} from "./redEnvelopes"

/** All icons by their names. */
export const icons = {
  "actions-bold": picture(dotsThreeBoldSvg),
  amex: amex,
  "admin-posting": picture(shieldStarSvg),
  "admin-posting-filled": picture(shieldStarFillSvg),
  "arrow-back-bold": picture(caretLeftBoldSvg),
  "arrow-double-down-bold": picture(caretDoubleDownBoldSvg),
  "arrow-double-down": picture(caretDoubleDownSvg),
  "arrow-down": picture(caretDownSvg),
  "arrow-down-bold": picture(caretDownBoldSvg),
  "arrow-forward": picture(caretRightSvg),
  at: picture(atSvg),
  "ban-bold": picture(prohibitBoldSvg),
  "ban-bold-red": banRed,
  ball: picture(soccerBallSvg),
  "bell-bold": picture(bellBoldSvg),
  "bell-crossed-bold": picture(bellSlashBoldSvg),
  "bell-crossed-filled": picture(bellSlashFillSvg),
  "bell-crossed": picture(bellSlashSvg),
  "bell-filled": picture(bellFillSvg),
  bell: picture(bellSvg),
  block: picture(prohibitSvg),
  "camera-bold": picture(cameraBoldSvg),
  "cancel-subscription": picture(calendarXSvg),
  card: picture(creditCardSvg),
  "chain-bold": picture(linkBoldSvg),
  "chain-broken-bold": picture(linkBreakBoldSvg),
  "chat-bold": picture(chatCircleBoldSvg),
  "chat-filled": picture(chatCircleFillSvg),
  "chat-with-us": picture(chatsCircleSvg),
  "check-bold": picture(checkBoldSvg),
  "check-circle": picture(checkCircleSvg),
  "check-double-bold": picture(checksBoldSvg),
  city: picture(buildingsSvg),
  clip: picture(paperclipSvg),
  "clock-bold": picture(clockBoldSvg),
  clock: picture(clockSvg),
  contacts: picture(addressBookSvg),
  "contacts-filled": picture(addressBookFillSvg),
  "copy-bold": picture(copyBoldSvg),
  copy: picture(copySvg),
  comment: picture(chatCircleSvg),
  collapse: collapse,
  create: picture(notePencilSvg),
  "globe-bold": picture(globeBoldSvg),
  "cross-bold": picture(xBoldSvg),
  "database-bold": picture(databaseBoldSvg),
  "emoji-plus": emojiPlus,
  emoji: picture(smileySvg),
  en: english,
  "error-filled": picture(warningCircleFillSvg),
  "eye-filled": picture(eyeFillSvg),
  "eye-crossed": picture(eyeSlashSvg),
  expand: expand,
  "flag-bold": picture(flagBoldSvg),
  file: picture(fileFillSvg),
  flag: picture(flagSvg),
  flower: picture(flowerSvg),
  "folder-filled": picture(folderFillSvg),
  food: picture(hamburgerSvg),
  "forward-filled": picture(shareFatFillSvg),
  forward: picture(shareFatSvg),
  "forward-bold": picture(shareFatBoldSvg),
  "free-posting": picture(pencilSimpleLineSvg),
  "hashtag-bold": picture(hashBoldSvg),
  "hashtag-square-filled": hashtagSquareFilled,
  "hashtag-square": hashtagSquare,
  heart: picture(heartSvg),
  "info-filled": picture(infoFillSvg),
  info: picture(infoSvg),
  "language-bold": picture(translateBoldSvg),
  "leave-bold": picture(signOutBoldSvg),
  leave: picture(signOutSvg),
  lightbulb: picture(lightbulbSvg),
  list: picture(listBulletsSvg),
  "lock-bold": picture(lockSimpleBoldSvg),
  "lock-open": picture(lockSimpleOpenBoldSvg),
  "loupe-bold": picture(magnifyingGlassBoldSvg),
  loupe: picture(magnifyingGlassSvg),
  mastercard: mastercard,
  "megaphone-filled": picture(megaphoneFillSvg),
  "guest-money": picture(handCoinsSvg),
  "compass-filled": picture(compassFillSvg),
  compass: picture(compassSvg),
  megaphone: picture(megaphoneSvg),
  microphone: picture(microphoneSvg),
  "move-bold": picture(arrowSquareRightBoldSvg),
  "more-bold": picture(dotsThreeVerticalBoldSvg),
  "my-groups": picture(usersThreeSvg),
  "my-groups-filled": picture(usersThreeFillSvg),
  home: home,
  "home-filled": homeFilled,
  official: picture(sealCheckFillSvg),
  "paid-variant": picture(currencyCircleDollarSvg),
  "pause-filled": picture(pauseFillSvg),
  pencil: picture(pencilSimpleSvg),
  "people-plus-filled": picture(userPlusFillSvg),
  "people-plus": picture(userPlusSvg),
  people: picture(usersSvg),
  person: picture(userSvg),
  "person-filled": picture(userFillSvg),
  "person-circle": picture(userCircleSvg),
  picture: picture(imageSvg),
  "pin-location": picture(mapPinSvg),
  pin: mirrored(picture(pushPinSvg)),
  play: picture(playSvg),
  "play-filled": picture(playFillSvg),
  plus: picture(plusSvg),
  "plus-bold": picture(plusBoldSvg),
  "plus-square": picture(plusSquareSvg),
  "quote-filled": mirrored(picture(shareFatFillSvg)),
  quote: mirrored(picture(shareFatSvg)),
  rectangle: picture(stopFillSvg),
  save: picture(downloadSimpleSvg),
  "send-filled": picture(paperPlaneTiltFillSvg),
  "send-pelno-filled": picture(paperPlaneRightFillSvg),
  settings: picture(gearSixSvg),
  "settings-filled": picture(gearSixFillSvg),
  "sound-bold": picture(waveformBoldSvg),
  "share-bold": picture(shareNetworkBoldSvg),
  "trash-bold": picture(trashBoldSvg),
  "info-bold": picture(infoBoldSvg),
  trash: picture(trashSvg),
  minus: picture(minusSvg),
  "money-bag": moneyBag,
  "money-plus": moneyPlus,
  "money-bold": picture(moneyBoldSvg),
  "money-filled": picture(moneyFillSvg),
  "comment-enable": picture(chatCircleTextSvg),
  "comment-disable": picture(chatCircleSlashSvg),
  dashboard: picture(squaresFourSvg),
  "money-dashboard": picture(chartLineUpSvg),
  "apple-pay": applePay,
  "google-pay": googlePay,
  "credit-card": picture(creditCardSvg),
  "check-success": picture(checkCircleFillSvg),
  "error-orange": errorOrange,
  "volume-on": picture(speakerHighSvg),
  "volume-off": picture(speakerSlashSvg),
  "volume-on-bold": picture(speakerHighBoldSvg),
  "volume-off-bold": picture(speakerSlashBoldSvg),
  "volume-on-filled": picture(speakerHighFillSvg),
  "volume-off-filled": picture(speakerSlashFillSvg),
  logo: logo,
  reload: picture(arrowClockwiseSvg),
  repair: picture(wrenchSvg),
  checkbox: picture(checkSquareFillSvg),
  "picture-filled": picture(imageFillSvg),
  warning: picture(warningFillSvg),
  visa: visa,
  videocamera: picture(videoCameraSvg),
  "videocamera-bold": picture(videoCameraBoldSvg),
  "videocamera-filled": picture(videoCameraFillSvg),
  fbProfile: picture(facebookLogoSvg),
  instagramProfile: picture(instagramLogoSvg),
  mediumProfile: picture(mediumLogoSvg),
  snapchatProfile: picture(snapchatLogoSvg),
  twitterProfile: picture(twitterLogoSvg),
  unionpay: unionpay,
  linkedInProfile: picture(linkedinLogoSvg),
  personalSite: picture(globeSvg),
  unpin: picture(pushPinSlashSvg),
  gallery: picture(imagesSvg),
  "flag-sharp": picture(flagPennantSvg),
  money: picture(moneySvg),
  "check-circle-filled": picture(checkCircleFillSvg),
  patient: patient,
  unverified: picture(sealQuestionFillSvg),
  "suggested-messages": suggestedMessages,
  "role-clinical-staff": picture(firstAidKitSvg),
  "role-doctor": picture(stethoscopeSvg),
  "role-patient": picture(heartbeatSvg),
  faq: picture(questionSvg),
  policy: picture(shieldCheckSvg),
  qrcode: picture(qrCodeSvg),
  baa: picture(handshakeSvg),
  "cart-bold": picture(shoppingCartSimpleBoldSvg),
  "cart-filled": picture(shoppingCartSimpleFillSvg),
  calendar: picture(calendarBlankSvg),
  "calendar-dollar": calendarDollar,
  "calendar-filled": picture(calendarBlankFillSvg),
  coin: picture(coinVerticalSvg),
  letter: picture(envelopeSimpleSvg),
  "envelope-back": envelopeBack,
  "envelope-front": envelopeFront,
  "envelope-cover-1": envelopeCover,
  "envelope-preview": envelopePreview,
  "red-envelope": redEnvelope,
  "red-envelope-bold": redEnvelopeBold,
  "red-envelope-filled": redEnvelopeFilled,
  earnings: picture(walletSvg),
  "earnings-filled": picture(walletFillSvg),
  "transactions-history": picture(receiptSvg),
  "zh-cn": chinese,
  jump: picture(arrowBendRightDownSvg),
} satisfies Record<string, Drawing>

/**
 * The union of the exact keys above. This works because the table is checked with `satisfies`: an
 * annotation as `Record<string, Drawing>` would widen the keys to `string`, and misspelt names
 * would no longer fail to compile. Renaming a key therefore shows up as a type error wherever the
 * old name is written out.
 */
export type IconsNames = keyof typeof icons

/** Icons with the names of another icon set. They don't scale with the text size. */
export const glyphs = {
  message: icons["chat-filled"],
  "play-arrow": icons["play-filled"],
} satisfies Record<string, Drawing>

/**
 * Kept apart from `IconsNames` because `Icon` treats these names differently: their default size
 * is 24 and not 18, and a given size is used as it is, so 30 stays 30 at any text size. `Icon`
 * looks in `icons` first. A name present in both tables would be drawn as an ordinary icon and
 * lose this behaviour, so the keys must not overlap.
 */
export type GlyphNames = keyof typeof glyphs
