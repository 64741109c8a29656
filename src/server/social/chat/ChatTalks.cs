namespace Snoutkin.Server;

/// <summary>
/// What the other inhabitants say. A talk goes back and forth between two of them. {island} is where the speaker builds,
/// {next} the island after it, {stars} how many stars stand there, {name} the player who is spoken to.
/// </summary>
internal static class ChatTalks
{
    public static readonly string[][] World =
    [
        ["Finally through with the airship on {island}!", "Congratulations! What is next?", "The totem. I always leave it for the end."],
        ["Somebody dug up half my money last night...", "Spend it before you go to sleep. That is my trick.", "I will tell my piggy bank."],
        ["Has anybody met the cash king today?", "Twice. I picked the wrong island both times.", "The left one! It is always the left one.", "It was the right one."],
        ["Who wants to be friends? I send energy every day.", "Me! Thank you!"],
        ["Three cannons in a row on the wheel. Sorry, neighbours!", "So that was you."],
        ["Just one more spin...", "You said that an hour ago."],
        ["Which island do you like best so far?", "{island}. I could stay for ever.", "I got hungry while I was building Sugar Bay."],
        ["My garden was hit again. Third time today!", "A small shield on it, and nobody bothers you."],
        ["{next}, here I come! Two parts to go.", "Wait until you see it. No spoilers."],
        ["I found the cash king! Best raid ever.", "How much?", "Enough for a whole airship."],
        ["The miners dug up a fortune while I was asleep.", "Mine only dug up a boot."],
        ["My pet has eaten all the snacks. All of them.", "Dog?", "Dog."],
        ["Good night, everybody. Leave my airship alone!", "Sleep well! No promises."],
        ["{stars} stars! I am so proud of this little island.", "Wow. I am far behind you."],
        ["Does anybody have a gold card to swap?", "Which one?", "Any. I take everything that shines."],
        ["One card left for the whole set. One!", "It always is the last one.", "I have been looking for it for a week."],
        ["Is it better to finish one part or to raise all of them?", "All of them. Then a hit hurts less.", "One! I want to see the lights."],
        ["Why is there an elephant in my garden?", "That is the decoration.", "It moved."],
        ["Lucky flip: nine cards without the joker!", "And the tenth?", "The joker."],
        ["Who else turns the sound up for the big wins?", "My neighbours know all my wins by now."],
        ["New here! What are the shields for?", "They stop one cannon shot each. Keep them full."],
        ["I have saved 60 energy for tonight.", "I have saved none. Ever."],
        ["The coin mine had a rock on every side today.", "Take a bomb. That is what they are for."],
        ["My daughter named our dragon Toast.", "Best name.", "He breathes fire, so it fits."],
        ["Who built the tallest totem? Mine touches the clouds.", "You must be on Cloud Castle. That does not count."],
        ["I keep dreaming of spinning wheels.", "Did you win at least?", "A shield."],
        ["Just moved to {island}. Where do I begin?", "With the cheapest roof. Always."],
        ["Full shields, good night.", "Full moon, good hunting."],
        ["I wanted to play for five minutes. It is dark outside.", "Same. Dinner is cold."],
        ["Do the fruits for the orders ever come in the right colour?", "Swap with friends, that is what the button is for."],
        ["Day seven of the check-in! Big energy!", "I missed day six. Do not talk to me."],
        ["What do you do with magic cards?", "I keep them until it hurts, and then I use them."],
        ["Found a friend from school in here today!", "How nice! Did you talk?", "I took all his coins. Good old times."],
        ["Somebody left one coin in my chest. One.", "A tip."],
        ["Snow on {island}? In this weather?", "You are on Frost Peak, are you not?"],
        ["My grandson taught me to swipe. Now I cannot stop.", "Welcome to the club!"],
        ["Is the puzzle harder on the third picture?", "Harder, but the prize is worth it."],
        ["I call my cannon Betty.", "Betty hit my house on Tuesday.", "She sends her love."],
        ["Shall I buy cards or build?", "Build. Cards come by themselves."],
        ["The star race ends in an hour and I am fourth!", "Go, go, go!", "Now I am fifth."],
        ["Best feeling: the last building of an island.", "And then the next one rises from the sea."],
        ["Rain here. Perfect day for a big build.", "Sun here. Same plan."],
        ["Who is this king that everybody is looking for?", "Whoever has the most coins. Spend yours quickly!"],
        ["I hit an island that was nothing but one mushroom.", "Please leave the mushroom alone.", "I am sorry about the mushroom."],
        ["Bet times five and then a shield. Of course.", "The wheel has a sense of humour."],
        ["Two of my friends play on the bus. We wave at each other.", "With the cannon?"],
        ["The treasure draw gave me three bells back.", "Ring them quickly, before the gate closes."],
        ["My elephant hid the whole island today. Nobody found it.", "I was wondering where you had gone."],
        ["Tell me something nice about {island}.", "The view from the airship!"],
        ["How long did you need for your island?", "Two evenings. I got distracted by the pool.", "The balloons! I know."],
        ["Repairing my animal for the second time this week.", "Poor thing. What is it?", "It was a whale."],
        ["Does anyone else pat the pet before spinning?", "For luck, of course.", "It is science."],
        ["I will not spend diamonds. I will not spend diamonds.", "And?", "The frame is very pretty, though."],
        ["World ranking: I am on the second page!", "Which place?", "The second page."],
        ["Coffee, a blanket and 50 energy. Perfect evening.", "Add a cat and I am in."],
        ["Whoever sent me energy this morning: you saved my totem.", "You are welcome!"],
        ["My wish tree gave me two million. I only wished for one.", "Give the other one to me."],
        ["The boss had one heart left and I had no shells.", "Call your clan next time, they bring their own."],
        ["I put a lantern on every roof. You can see {island} from space.", "So that was the light last night."],
        ["What happens after the thirtieth island?", "Nobody who went there has stopped smiling."],
    ];

    public static readonly string[][] Clan =
    [
        ["Morning, all! Who needs energy?", "Always me. Thank you!"],
        ["How are we doing in the cup?", "Not bad at all. Every attack counts, keep spinning!"],
        ["I have done four of the clan tasks today.", "Show-off. I have done two.", "Together that is six!"],
        ["Welcome to everybody who is new here!", "There is cake. There is not, but there should be."],
        ["Has anybody a spare card from the pirate set?", "I have two of the parrot. Ask me with the button, then I can send it."],
        ["I am on {island} now. Slowly, but it grows.", "Slowly is fine. We have all the time in the world."],
        ["Who called for help with the boss?", "That was me. He is green and angry.", "On my way."],
        ["Our clan has climbed again this week!", "That was the night shift."],
        ["I will be away at the weekend. Grandma's birthday.", "Have fun! We will watch your coins.", "That is what I am afraid of."],
        ["Does a shield count for the cup?", "A little. Attacks and raids count most."],
        ["Who has taken the last place in our list?", "Me. Somebody has to hold the ladder."],
        ["Thank you for the energy yesterday, you know who you are.", "It was a pleasure."],
        ["Shall we all keep our spins for tonight?", "I have never kept a spin in my life."],
        ["{stars} stars! Thanks to all of you for the help.", "You built it. We only cheered."],
        ["What is the plan for this week's cup?", "Spin, laugh, win. In this order."],
        ["My pet sits in front of the clan house and waits.", "Let it in, we have snacks."],
        ["One task left: send energy to friends.", "Send it to me, I do not mind."],
        ["I am so close to {next}!", "Go on, we want pictures."],
        ["Nobody raid Granny, please. She is in our clan now.", "She raided me first!"],
        ["Good night, clan.", "Good night! Same time tomorrow."],
    ];

    /// <summary>Said by somebody who has just shot at the player's island.</summary>
    public static readonly string[] Attacked =
    [
        "Sorry about that, {name}. My finger slipped. Twice.", "{name}, your island is lovely. Was lovely.", "That was me at {name}'s place. Betty the cannon says hello.",
        "{name}, call it a renovation.", "Did you hear that bang? {name} did.", "I only wanted to wave at {name}. With the cannon.",
    ];

    public static readonly string[] Blocked =
    [
        "{name} has a shield. I have a dent.", "Bounced right off {name}'s shield. Respect!", "Who taught {name} about shields? Unfair.", "My shell says {name}'s shield is very hard.",
        "Note to self: {name} is at home.",
    ];

    /// <summary>Said by somebody who has just taken some of the player's coins.</summary>
    public static readonly string[] Raided =
    [
        "{name} should not leave coins lying around like that.", "A small loan from {name}. Thank you!", "Found a spade, found {name}'s garden, found coins.",
        "{name}, I left you most of it. I am a gentle thief.", "Digging at {name}'s is always worth the trip.",
    ];

    /// <summary>Said by somebody whose island the player has hit.</summary>
    public static readonly string[] Hit =
    [
        "{name}! My house! I had just painted it!", "Whoever {name} is: I will remember that name.", "Ouch. Nice shot, {name}.", "There goes my totem. Thank you, {name}. Not.",
        "{name}, that was my favourite roof.", "I see how it is, {name}. My cannon is loaded.", "Repairing again. {name} was here.",
    ];

    /// <summary>Said by the cash king whom the player has found.</summary>
    public static readonly string[] Dethroned =
    [
        "{name} has found me. I was the cash king for almost an hour.", "All my lovely coins... {name}, spend them well.", "Under the third palm tree! How did {name} know?",
        "I would like my crown back, {name}.", "Cash king one minute, {name}'s bank the next.",
    ];

    /// <summary>The first line whose word occurs decides.</summary>
    public static readonly (string[] Words, string[] Answers)[] Answers =
    [
        (["thank", "thx"], ["You are welcome, {name}!", "Any time!", "With pleasure.", "That is what neighbours are for."]),
        (["sorry"], ["Forgiven. This time.", "No harm done, it grows again.", "Apology accepted, {name}."]),
        (["good night", "bye", "see you", "sleep"], ["See you soon, {name}!", "Sleep well. I will watch your coins. From afar.", "Good night! Put your shields up.", "Until tomorrow!"]),
        (["how are you"], ["Fine! My airship flies, the sun shines.", "A bit tired, I was building until two.", "Very well, and you, {name}?"]),
        (["hello", "hi ", "hey ", "good morning", "good evening"], ["Hello {name}!", "Hi {name}! How is your island?", "Hey, good to see you!", "Welcome! Take a seat, there is lemonade.", "Good to have you here, {name}."]),
        (["new here", "newbie", "just started", "beginner"], ["Welcome! Keep your shields full, that helps most.", "Welcome, {name}! Build a little of everything first.", "Nice! Add a few friends, they send you energy."]),
        (["friend"], ["Gladly, {name}! Send me a request.", "More friends, more energy. I am in.", "Tap on my picture, then we can be friends."]),
        (["energy", "gift"], ["Energy is always short, is it not?", "Friends send some every day. Look at their page!", "It comes back while you sleep. Best trick in the game.", "Orders and events bring some, too."]),
        (["clan"], ["Our clan still has a chair for you.", "Clans are great: energy, cards, and somebody to laugh with.", "Join one! The tasks alone are worth it."]),
        (["card", "album"], ["I am missing three from the last set.", "Swap with friends, that is the quickest.", "Keep your magic cards for the golden ones."]),
        (["shield"], ["One shield stops one shot. I never sleep without.", "Shields do not help against raids. Spend your coins!", "Mine are full. Come and try!"]),
        (["raid", "coins", "money", "king", "stole"], ["Spend them before somebody digs them up.", "The king sleeps under one of three islands. Good luck!", "Coins come, coins go. Islands stay.", "It was not me. Probably."]),
        (["attack", "cannon", "destroy", "revenge", "hit my"], ["It was not me. Probably.", "Take your revenge, the list is under the cannon.", "It happens to all of us. Repair and shoot back!", "Put up a small shield, then they look for somebody else."]),
        (["pet", "dog", "cat", "dragon", "elephant", "bear"], ["Mine is asleep on my foot.", "Feed it before the big spins!", "I want all of them. All!"]),
        (["island", "build", "airship", "totem", "house", "garden"], ["I am building on {island} right now.", "Start with the cheap parts, {name}.", "The last level is the prettiest, you will see.", "Take your time, it is worth looking at."]),
        (["spin", "wheel", "bet"], ["One more spin. That is what I always say.", "Raise the bet when your energy is full.", "My wheel only knows shields today.", "I blow on the screen before I spin. It helps."]),
        (["event", "race", "cup ", "puzzle", "mine ", "tree"], ["I love that one!", "The first prizes come quickly, the last ones are huge.", "I am always too late for the last prize.", "Keep some energy for it, {name}."]),
        (["haha", "lol ", "funny"], ["Now I have to laugh, too.", "You are fun, {name}.", "My tea is on the keyboard."]),
        (["where are you from", "how old", "real name", "phone", "address"], ["I live on {island}. More I never tell in here.", "Somewhere between two islands."]),
        (["?"], ["Good question! I would say yes.", "No idea. Spin the wheel and see!", "Ask me tomorrow, today I only know airships.", "I think so. But I also thought the bridge would hold.", "Try it, {name}. What could go wrong?"]),
    ];

    public static readonly string[] Others =
    [
        "Ha, I like that!", "Really? Tell me more!", "Same here, {name}.", "Well said!", "I have to build something now. Talk to you later!", "That is what my grandmother always says.",
        "Noted!", "I could not agree more.", "Now I am curious.", "You made my day, {name}.", "Oh! I did not know that.", "And I thought I was the only one.",
    ];
}
