/*
 * Supplies the simulated community as plain data: two types describe a scripted room and its
 * lines, and the constants hold people, rooms, an invitation, followers, stock answers and
 * categories. `settleCommunity` first turns `PEOPLE` into accounts and then plays `SHARED_ROOMS`
 * once, while `welcome` plays `FIRST_ROOMS` and `INVITATION` again for each newcomer. Strings
 * alone tie the parts together: an author or member is a first name from `PEOPLE` or "You", a
 * line's topic repeats one of its room's topic names, and a category repeats an id of
 * `ROOM_CATEGORIES`. The type checker can't notice a misspelt one.
 */
import { PaymentRule, RoomType, TopicName } from "../../app/foundation/constants/enums.ts"

/**
 * The people and rooms that the local service starts with. Change it freely: the service reads it
 * at its start. "@Maya" in a text mentions her; "You" is the user who signs in.
 */

export type Line = [
  author: string,
  text: string,
  extras?: {
    /** The room's first topic when not set. */
    topic?: string
    /** Names of landscapes, from which the service draws the pictures. */
    pictures?: string[]
    /** The name of a tune that stands for a voice message. */
    voice?: string
    /** The people who reacted, by emoji. */
    reactions?: Record<string, string[]>
    /**
     * Comments under this line, oldest first. They don't join the room's topics: `addComments`
     * opens a separate thread of type `Comment`, pinned to the message, and leaves it out if the
     * list is empty. The first comment is dated 7 seconds after the line, the second 14, and so
     * on. As the next line can follow after one minute, nine comments (63 seconds) would already
     * reach past it. Comments have only an author and a text, and they don't count towards the
     * room's `unread`.
     */
    comments?: [author: string, text: string][]
    /** The price of a locked post. `preview` is visible without paying. */
    price?: number
    /**
     * Stored next to the full text in the message's content, not in place of it. It is copied
     * whenever it is set, but only `price` makes the message a paid one: that sets the payment
     * rule and the cost to view. A `price` of 0 has the same effect as none, so a free line with a
     * preview stays free. The flour recipe in "Sourdough Diaries" shows both fields together.
     */
    preview?: string
  },
]

export type RoomScript = {
  type: RoomType
  /**
   * Null also decides other things. A room without a name gets no picture address, since that
   * address is made from the name. If it has exactly two members as well, both become admins,
   * which is how the direct chats are set up. A name switches this off: "What's new" and "Support"
   * have two members too, but no admins are passed for them. The private room has no name but only
   * one member, so it gets neither a picture nor an explicit admin.
   */
  name: string | null
  description?: string
  /** The first one created the room. */
  members: string[]
  /**
   * Order matters: the first topic takes every line that names none, which is why the lists here
   * begin with `TopicName.GENERAL`. A line finds its topic by exact name. A name that isn't in the
   * list raises no error; the line lands in the first topic instead, so "gear" for "Gear" would
   * silently move a message. If the list is left out, `addRoom` decides which topics exist, and
   * `playScript` relies on getting at least one back.
   */
  topics?: string[]
  /** Codes of `ROOM_CATEGORIES`. */
  categories?: string[]
  /**
   * The scripts only ever set this to false. Where it is left out, the key is missing from what
   * `addRoom` receives, so the choice is made there. It is separate from `isPublic`, which no
   * script can set: `settleCommunity` turns that on for the shared rooms after they are played,
   * together with their position in discovery.
   */
  isOpen?: boolean
  /**
   * Reaches `addRoom` without being read on the way. Only "What's new" sets it, and as that script
   * is in `FIRST_ROOMS`, each account gets an official room of its own, not a place in a common
   * one.
   */
  isOfficial?: boolean
  /**
   * Doesn't decide who gets the room: `welcome` plays all of `FIRST_ROOMS` for a newcomer whether
   * this is set or not. To give new accounts another room, add its script to that list.
   */
  isDefault?: boolean
  /** Who may read paid posts. */
  paymentRule?: PaymentRule
  /** How many hours ago the last line was written. */
  hoursAgo: number
  /** How many of the newest lines are still unread. */
  unread?: number
  /**
   * Written oldest first, across all topics, as one timeline. The last line is dated `hoursAgo`
   * before now, and `timesOf` counts back from it, so adding a line at the end moves the earlier
   * ones further into the past. The two lines of "Supper for Twelve" are 6 hours 1 minute and 6
   * hours old, and the room is a minute older than the first. `unread` counts from the end of this
   * list whatever the topic: with 20 lines and 4 unread, "Golden Hour Walks" is read up to the
   * sixteenth. An empty list is allowed and still gives the room a creation date.
   */
  lines: Line[]
}

/**
 * Scripts refer to these people by the first word of `name`, as in "Support" for "Support Team",
 * so first words have to be distinct; they also form the address of the avatar. Renaming someone
 * means changing each script, `FOLLOWERS` and `INVITATION` as well. `addGroup` builds the names of
 * its extra members from the first and last words of this list: number 1 gets the first name of
 * entry 1 and the last name of entry 7, and number 12 starts again at entry 0 but with the last
 * name of entry 1. `phone` is what the account is created with, so it must be unique too.
 */
export const PEOPLE: { name: string; phone: string; about: string }[] = [
  { name: "Maya Lindqvist", phone: "+46701740601", about: "Up before the sun, camera in hand." },
  { name: "Jonas Weber", phone: "+4915550000102", about: "Cartographer. Never lost, often late." },
  { name: "Priya Raman", phone: "+447700900103", about: "Street photography and strong tea." },
  { name: "Tomás Herrera", phone: "+34600000104", about: "Cooks for twelve, lives alone." },
  { name: "Aiko Mori", phone: "+819000000105", about: "Film, fog and ferries." },
  { name: "Elif Kaya", phone: "+905550000106", about: "I bake. My sourdough is called Clint." },
  { name: "Ruth Okafor", phone: "+12025550107", about: "Number 14, the house with the blue door." },
  { name: "Samuel Brandt", phone: "+4915550000108", about: "Retired gardener, active beekeeper." },
  {
    name: "Noor Haddad",
    phone: "+31600000109",
    about: "Swims outdoors all year. Yes, January too.",
  },
  { name: "Leo Fontaine", phone: "+33700000110", about: "Solder, synths and a patient neighbour." },
  { name: "Hanna Virtanen", phone: "+358400000111", about: "Teaches Finnish, one case at a time." },
  { name: "Support Team", phone: "+4930000000112", about: "We answer every day." },
]

/** Every new account gets its own copy of these rooms. */
export const FIRST_ROOMS: RoomScript[] = [
  {
    type: RoomType.GROUP,
    name: "Golden Hour Walks",
    description: "We meet when the light is low. Any camera will do, phones are welcome.",
    members: ["Maya", "Jonas", "Priya", "Aiko", "Tomás", "You"],
    topics: [TopicName.GENERAL, "Routes", "Gear"],
    categories: ["2000"],
    hoursAgo: 0.2,
    unread: 4,
    lines: [
      [
        "Maya",
        "Sunrise on Saturday is at 6:12. Who is in? ☀️",
        { reactions: { "🙋": ["Priya", "Aiko"] } },
      ],
      ["Jonas", "In, if somebody brings coffee."],
      ["Priya", "I bring coffee if somebody brings @Jonas on time."],
      ["Jonas", "That was ONE time."],
      [
        "Aiko",
        "Three. I kept the chat history. 😇",
        { reactions: { "😂": ["Maya", "Priya", "Tomás"] } },
      ],
      [
        "Jonas",
        "Proposal: start at the old lighthouse, along the breakwater, end at the fish market. 4.2 km, flat.",
        { topic: "Routes", reactions: { "👍": ["Maya", "Aiko", "Tomás"] } },
      ],
      ["Tomás", "It ends at food. I have no further questions.", { topic: "Routes" }],
      ["Priya", "Is the breakwater open again after the storm?", { topic: "Routes" }],
      [
        "Jonas",
        "Since Tuesday. The last hundred metres are still fenced off.",
        { topic: "Routes" },
      ],
      [
        "Maya",
        "These are from last week, same spot, ten minutes apart:",
        {
          pictures: ["lighthouse-early", "lighthouse-late"],
          reactions: { "😍": ["Priya", "Tomás", "Jonas"], "🔥": ["Aiko"] },
          comments: [
            ["Tomás", "How is the second one the same planet?"],
            ["Maya", "A cloud moved. That is the whole trick."],
          ],
        },
      ],
      ["Aiko", "The second one! Please tell me that is film."],
      ["Maya", "Phone. Sorry."],
      ["Aiko", "I need to sit down."],
      ["Aiko", "Does anyone have a spare strap? Mine gave up on the ferry.", { topic: "Gear" }],
      [
        "Priya",
        "I have two. The ugly one or the very ugly one?",
        { topic: "Gear", reactions: { "😂": ["Aiko"] } },
      ],
      ["Aiko", "Very ugly, please. Nobody will steal it.", { topic: "Gear" }],
      ["Tomás", "Who is the new face in the group?"],
      ["Maya", "@You joined today! Come along on Saturday, we don't bite."],
      [
        "Jonas",
        "Welcome! We are late, but we are nice.",
        { reactions: { "👋": ["Maya", "Priya"] } },
      ],
      ["Priya", "Send us your best accident. Everybody has a photo they didn't mean to take."],
    ],
  },
  {
    type: RoomType.GROUP,
    name: "Maple Street Neighbours",
    description: "Ladders, keys, cats. You help to run this one.",
    members: ["You", "Ruth", "Samuel", "Elif", "Leo"],
    topics: [TopicName.GENERAL, "Lost and found", "Garden"],
    isOpen: false,
    hoursAgo: 3,
    unread: 2,
    lines: [
      [
        "Ruth",
        "The water will be off tomorrow from 9 to 11. The note in the hall says Thursday, the note is wrong.",
        { reactions: { "🙏": ["Elif", "Leo"] } },
      ],
      [
        "Leo",
        "Found: one very confident grey cat, on my synthesizer. Whose is it?",
        { topic: "Lost and found" },
      ],
      [
        "Ruth",
        "That is Professor. He belongs to everybody.",
        { topic: "Lost and found", reactions: { "🐈": ["Leo", "Elif", "Samuel"] } },
      ],
      ["Leo", "He has composed something.", { topic: "Lost and found", voice: "professor" }],
      ["Elif", "Honestly better than last Tuesday.", { topic: "Lost and found" }],
      [
        "Samuel",
        "The tomatoes behind number 9 are ready. Take some before the birds hold a meeting.",
        { topic: "Garden", pictures: ["garden-behind-nine"] },
      ],
      [
        "Elif",
        "I will trade bread for tomatoes.",
        { topic: "Garden", reactions: { "🤝": ["Samuel"] } },
      ],
      ["Samuel", "Has anybody seen my long ladder? It is long."],
      ["Ruth", "Number 12 has it. Number 12 always has it."],
    ],
  },
  {
    type: RoomType.CHANNEL,
    name: "Sourdough Diaries",
    description: "One loaf a day, and everything that went wrong with it.",
    members: ["Elif", "Maya", "Tomás", "Ruth", "Hanna", "You"],
    categories: ["11000"],
    paymentRule: PaymentRule.PAID,
    hoursAgo: 5,
    unread: 1,
    lines: [
      [
        "Elif",
        "Day 211. Clint doubled in four hours. I am proud and slightly afraid.",
        { reactions: { "🍞": ["Maya", "Tomás", "Ruth"], "😱": ["Hanna"] } },
      ],
      ["Elif", "The crust you hear about but never hear. Sound on:", { voice: "crackle" }],
      [
        "Elif",
        "Morning light on the cooling rack. Not a bread, but the bread saw it.",
        {
          pictures: ["bakery-window"],
          reactions: { "😍": ["Maya", "Ruth"] },
          comments: [
            ["Maya", "Where is this window and may I move in?"],
            ["Elif", "It is above the oven. Bring a fan."],
            ["Hanna", "My loaf looks like a stone again. Help?"],
            ["Elif", "More water, less mercy."],
          ],
        },
      ],
      [
        "Elif",
        "Flour 1000 g, water 720 g, salt 20 g, Clint 200 g. Fold every half hour, four times. Into the cold overnight. 250 degrees with steam for 20 minutes, then 25 without.",
        { price: 3, preview: "My weekend loaf, with every weight and every minute." },
      ],
      [
        "Elif",
        "Question for the week: what is the worst thing you have ever baked? I will start: a cake, with the spoon in it.",
        {
          reactions: { "🥄": ["Tomás", "Ruth", "Maya"] },
          comments: [
            ["Tomás", "Lasagne. In the packaging."],
            ["Ruth", "I can't talk about it yet."],
          ],
        },
      ],
    ],
  },
  {
    type: RoomType.CHANNEL,
    name: "What's new",
    description: "News from the people who build this.",
    members: ["Support", "You"],
    isOfficial: true,
    isDefault: true,
    hoursAgo: 26,
    lines: [
      [
        "Support",
        "Rooms now have topics: one conversation each, so that the ladder and the cat don't get mixed up.",
      ],
      [
        "Support",
        "You can move messages into another topic. Press a message for a while to see how.",
      ],
    ],
  },
  {
    type: RoomType.DIRECT,
    name: null,
    members: ["Maya", "You"],
    isOpen: false,
    hoursAgo: 0.1,
    unread: 2,
    lines: [
      ["Maya", "Hi! I saw you in the walking group."],
      ["Maya", "Write me something, I'm around. Photos work too. 📷"],
    ],
  },
  {
    type: RoomType.DIRECT,
    name: null,
    members: ["You", "Jonas"],
    isOpen: false,
    hoursAgo: 49,
    lines: [
      ["You", "Is the short way over the bridge still closed?"],
      ["Jonas", "Until Friday. Take the tunnel, it has the better echo anyway."],
      ["You", "I sang. A cyclist joined in."],
      ["Jonas", "That is why I make maps.", { reactions: { "❤️": ["You"] } }],
    ],
  },
  {
    type: RoomType.SUPPORT,
    name: "Support",
    members: ["Support", "You"],
    isOpen: false,
    hoursAgo: 30,
    lines: [
      ["Support", "Welcome! If something is odd, tell us here. A person reads it, more or less."],
    ],
  },
  {
    type: RoomType.NOTIFICATION_CHANNEL,
    name: "Notifications",
    members: ["Support", "You"],
    topics: [TopicName.GENERAL, TopicName.REACTIONS, TopicName.PAYMENTS, TopicName.RECEIPTS],
    isOpen: false,
    hoursAgo: 30,
    lines: [],
  },
  {
    type: RoomType.PRIVATE,
    name: null,
    members: ["You"],
    isOpen: false,
    hoursAgo: 60,
    lines: [["You", "Ladder: number 12."]],
  },
]

/** Open rooms shared by all accounts, where users can meet each other. */
export const SHARED_ROOMS: RoomScript[] = [
  {
    type: RoomType.GROUP,
    name: "Slow Trains",
    description: "The journey is the window. Timetables, sandwiches, night arrivals.",
    members: ["Jonas", "Aiko", "Hanna", "Priya"],
    topics: [TopicName.GENERAL, "Night trains"],
    categories: ["2030"],
    hoursAgo: 1,
    lines: [
      [
        "Jonas",
        "Nine hours, four changes, one lake. Worth every minute.",
        { pictures: ["lake-from-the-train"], reactions: { "🚂": ["Aiko", "Hanna"] } },
      ],
      ["Hanna", "Which side should I sit on?"],
      ["Jonas", "Left going north. Right if you like factories."],
      ["Aiko", "I like factories."],
      ["Priya", "Top bunk or bottom bunk?", { topic: "Night trains" }],
      [
        "Hanna",
        "Top. You hear less and fall further.",
        { topic: "Night trains", reactions: { "😂": ["Priya", "Jonas"] } },
      ],
    ],
  },
  {
    type: RoomType.GROUP,
    name: "Cold Water Club",
    description: "In, scream, out, tea. Never swim alone.",
    members: ["Noor", "Ruth", "Samuel"],
    categories: ["10000"],
    hoursAgo: 2,
    lines: [
      [
        "Noor",
        "Water 7 degrees, air 3. A warm day!",
        { pictures: ["jetty-at-seven-degrees"], reactions: { "🥶": ["Ruth", "Samuel"] } },
      ],
      ["Ruth", "I will watch and hold the towels."],
      ["Noor", "That is how it starts, Ruth."],
    ],
  },
  {
    type: RoomType.CHANNEL,
    name: "Solder & Synths",
    description: "Small machines that hum. Schematics on Sundays.",
    members: ["Leo", "Elif", "Jonas"],
    categories: ["3060"],
    hoursAgo: 8,
    lines: [
      [
        "Leo",
        "Three transistors and a potato. Listen:",
        { voice: "potato", reactions: { "🥔": ["Elif", "Jonas"] } },
      ],
      [
        "Leo",
        "The potato has been replaced. It asked for royalties.",
        { comments: [["Elif", "Justice for the potato."]] },
      ],
    ],
  },
  {
    type: RoomType.GROUP,
    name: "Finnish, Slowly",
    description: "One word a day. No exams, many vowels.",
    members: ["Hanna", "Maya", "Tomás", "Noor"],
    categories: ["7070"],
    hoursAgo: 12,
    lines: [
      [
        "Hanna",
        "Today: “kesäyö”, a summer night. Four vowels go for a walk.",
        { reactions: { "🌙": ["Maya", "Noor"] } },
      ],
      ["Tomás", "I said it to a waiter and got fish."],
      ["Hanna", "Then you said it well."],
    ],
  },
  {
    type: RoomType.GROUP,
    name: "Balcony Farmers",
    description: "Two square metres are a farm if you believe in them.",
    members: ["Samuel", "Ruth", "Tomás"],
    categories: ["0"],
    hoursAgo: 20,
    lines: [
      ["Samuel", "Radishes: 28 days from seed to pride."],
      ["Tomás", "Mine: 28 days from seed to pigeon.", { reactions: { "🐦": ["Ruth", "Samuel"] } }],
    ],
  },
  {
    type: RoomType.CHANNEL,
    name: "Fog and Ferries",
    description: "One frame of film a week, whatever the weather.",
    members: ["Aiko", "Maya", "Priya", "Jonas"],
    categories: ["2030", "2000"],
    hoursAgo: 30,
    lines: [
      [
        "Aiko",
        "Week 30. The captain waved, I missed it, here is the sea.",
        { pictures: ["sea-without-captain"], reactions: { "🌫️": ["Maya", "Priya"] } },
      ],
      [
        "Aiko",
        "Week 31. I was ready. He did not wave.",
        {
          pictures: ["sea-again"],
          comments: [["Priya", "This is the best story on the internet."]],
        },
      ],
    ],
  },
]

/** Every new account receives this invitation. */
export const INVITATION: { room: RoomScript; by: string } = {
  by: "Tomás",
  room: {
    type: RoomType.GROUP,
    name: "Supper for Twelve",
    description: "Last Friday of the month. Bring a chair.",
    members: ["Tomás", "Priya", "Ruth", "Elif"],
    isOpen: false,
    hoursAgo: 6,
    lines: [
      ["Tomás", "Menu: whatever the market says, and a cake from @Elif."],
      ["Elif", "Without a spoon this time."],
    ],
  },
}

/** People who follow every new account. */
export const FOLLOWERS = ["Maya", "Priya", "Leo"]

/** Answers of the simulated people, by the kind of message they reply to. */
export const ANSWERS = {
  picture: [
    "Oh, that light! Where is this?",
    "I want to be there right now.",
    "Saved. Don't tell anyone I cried.",
  ],
  voice: [
    "I love your voice messages. Wait, let me listen again.",
    "You sound happy! What happened?",
  ],
  greeting: ["Hi! How is your day going?", "Hey you! 👋", "Hello! I was just thinking of you."],
  question: [
    "Good question. My first thought: yes. My second thought: coffee first.",
    "Let me ask around and come back to you.",
    "I think so, but I have been wrong before. Twice.",
  ],
  other: [
    "Ha! Tell me more.",
    "That made my afternoon.",
    "I'm on the tram, but I'm nodding.",
    "Agreed. And I will deny that I ever said so.",
    "Wait, really?",
  ],
}

/**
 * Some of the client's categories, with the same codes. Multiples of 1000 are parent categories.
 */
export const ROOM_CATEGORIES: { id: string; parentId?: string; name: string }[] = [
  { id: "2000", name: "Photography" },
  { id: "2030", parentId: "2000", name: "Travel" },
  { id: "3000", name: "Entertainment" },
  { id: "3060", parentId: "3000", name: "Music" },
  { id: "7000", name: "Education" },
  { id: "7070", parentId: "7000", name: "Languages" },
  { id: "10000", name: "Sport" },
  { id: "11000", name: "Food&Cooking" },
  { id: "0", name: "Other" },
]
