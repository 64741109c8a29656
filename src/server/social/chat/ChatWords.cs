namespace Snoutkin.Server;

/// <summary>What the other inhabitants talk about.</summary>
internal static class ChatWords
{
    /// <summary>A talk to come into.</summary>
    public static readonly string[] Beginning =
    [
        "Morning, everybody!",
        "My airship is finally done. It took all my coins.",
        "Congratulations! What is next?",
        "The totem. I always leave the totem for the end.",
        "Somebody dug up half my money last night...",
        "Keep your shields full, that helps with the cannons at least.",
        "Has anybody met the cash king today?",
        "Twice! I picked the wrong island both times.",
        "Who wants to be friends? I send energy every day.",
        "Me! Thank you!",
    ];

    private static readonly string[] s_lines =
    [
        "Three cannons in a row on the wheel. Sorry, neighbours!",
        "Just one more spin...",
        "Which island do you like best so far?",
        "The candy one. I got hungry while I was building.",
        "My garden was hit again. It is the third time today.",
        "A small shield on the house and nobody bothers me.",
        "Does anybody have energy to spare?",
        "New island! The sea is so blue here.",
        "I found the cash king! Best raid ever.",
        "The miners have dug up a fortune while I was asleep.",
        "Thank you for the energy, whoever it was.",
        "My pet has eaten all the snacks. All of them.",
        "Good night, everybody. Leave my airship alone!",
        "Two stars to go, then I can raise my bet.",
        "Is it only me, or does the wheel like Mondays?",
    ];

    private static readonly (string[] Words, string[] Answers)[] s_answers =
    [
        (["hello", "hi", "hey", "morning", "evening"], ["Hello there!", "Hi! How is your island?", "Hey, good to see you!"]),
        (["thank", "thx"], ["You are welcome!", "Any time!"]),
        (["bye", "night"], ["See you soon!", "Sleep well. I will watch your coins. From afar."]),
        (["energy", "gift"], ["I have just sent you some. Look at your friends' page!", "Energy is always short, isn't it?"]),
        (["attack", "raid", "cannon", "shield"], ["It was not me. Probably.", "Put up a shield, that helps."]),
        (["?"], ["Good question!", "I would say yes.", "No idea. Spin the wheel and see!"]),
    ];

    private static readonly string[] s_others = ["Ha, I like that!", "Really? Tell me more!", "Same here.", "Well said!", "I have to build something now. Talk to you later!"];

    public static string Any(Random dice) => s_lines[dice.Next(s_lines.Length)];

    /// <summary>Something that fits a little.</summary>
    public static string Answer(string text, Random dice)
    {
        string[] answers = s_answers.FirstOrDefault(entry => entry.Words.Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase))).Answers ?? s_others;
        return answers[dice.Next(answers.Length)];
    }
}
