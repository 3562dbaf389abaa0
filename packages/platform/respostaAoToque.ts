// Phones tell each `Pressable` of a finger at once, and leave it marked for a moment.
export {};
