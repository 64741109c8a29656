namespace Snoutkin.Server;

/// <summary>
/// What the other inhabitants say. A talk goes back and forth between two of them. {island} is where the speaker builds,
/// {next} the island after it, {stars} how many stars stand there, {name} the player who is spoken to, {part} what was hit.
/// A word before "|" says when a talk fits, or who may begin it: morning, night, new (on the first islands), old (by the picture).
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
        ["Which island do you like best so far?", "{island}. I could stay for ever.", "I like each of them, until I see the price."],
        ["My garden was hit again. Third time today!", "A small shield on it, and nobody bothers you."],
        ["{next}, here I come! Two parts to go.", "Wait until you see it. No spoilers."],
        ["I found the cash king! Best raid ever.", "How much?", "Enough for a whole airship."],
        ["The miners dug up a fortune while I was asleep.", "Mine only dug up a boot."],
        ["My pet has eaten all the snacks. All of them.", "Dog?", "Dog."],
        ["night|Good night, everybody. Leave my airship alone!", "Sleep well! No promises."],
        ["{stars} stars! I am so proud of this little island.", "Wow. I am far behind you."],
        ["Does anybody have a gold card to swap?", "Which one?", "Any. I take everything that shines."],
        ["One card left for the whole set. One!", "It always is the last one.", "I have been looking for it for a week."],
        ["Is it better to finish one part or to raise all of them?", "All of them. Then a hit hurts less.", "One! I want to see the lights."],
        ["Why is there an elephant in my garden?", "That is the decoration.", "It moved."],
        ["Lucky flip: nine cards without the joker!", "And the tenth?", "The joker."],
        ["Who else turns the sound up for the big wins?", "My neighbours know all my wins by now."],
        ["new|New here! What are the shields for?", "They stop one cannon shot each. Keep them full."],
        ["I have saved 60 energy for tonight.", "I have saved none. Ever."],
        ["The coin mine had a rock on every side today.", "Take a bomb. That is what they are for."],
        ["My little sister named our dragon Toast.", "Best name.", "He breathes fire, so it fits."],
        ["Who built the tallest totem? Mine touches the clouds.", "You must be on Cloud Castle. That does not count."],
        ["I keep dreaming of spinning wheels.", "Did you win at least?", "A shield."],
        ["Just moved to {island}. Where do I begin?", "With the cheapest roof. Always."],
        ["night|Full shields, good night.", "Full moon, good hunting."],
        ["night|I wanted to play for five minutes. It is dark outside.", "Same. Dinner is cold."],
        ["Do the fruits for the orders ever come in the right colour?", "Swap with friends, that is what the button is for."],
        ["Day seven of the check-in! Big energy!", "I missed day six. Do not talk to me."],
        ["What do you do with magic cards?", "I keep them until it hurts, and then I use them."],
        ["Found a friend from school in here today!", "How nice! Did you talk?", "I took all his coins. Good old times."],
        ["Somebody left one coin in my chest. One.", "A tip."],
        ["It is snowing on Frost Peak again.", "It is always snowing on Frost Peak."],
        ["old|My grandson taught me to swipe. Now I cannot stop.", "Welcome to the club!"],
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
        ["night|Coffee, a blanket and 50 energy. Perfect evening.", "Add a cat and I am in."],
        ["Whoever sent me energy this morning: you saved my totem.", "You are welcome!"],
        ["My wish tree gave me two million. I only wished for one.", "Give the other one to me."],
        ["The boss had one heart left and I had no shells.", "Call your clan next time, they bring their own."],
        ["I put a lantern on every roof. You can see {island} from space.", "So that was the light last night."],
        ["What happens after the thirtieth island?", "Nobody who went there has stopped smiling."],
        ["One dart left and six balloons. Which one?", "The red one.", "They are all red."],
        ["My voyage has reached the second box. What is in the last one?", "Worth every coin. I say no more."],
        ["Does the party start again this week?", "It comes back every few days. Save your party coins!"],
        ["I have hired five miners on Mushroom Wood.", "Are they any good?", "They sing. And they dig."],
        ["My miners earn more than I do.", "Hire them on the next island as well."],
        ["What do you spend diamonds on?", "Energy, and then I regret it.", "Same."],
        ["Is it rude to attack a friend?", "It is rude to miss."],
        ["My shield is all gold now.", "Good, then I see it from far away."],
        ["Which part do you build first?", "The animal. But it looks so lonely without a garden.", "Then build the garden!"],
        ["I missed the cash king by one island.", "Everybody does. Two times out of three."],
        ["I hear music on Melody Cay.", "That is the fountain.", "That is my neighbour."],
        ["Noodle Bay makes me hungry every single time.", "Wait for Teapot Terrace. There is tea to go with it."],
        ["How many islands are there?", "Thirty. I counted them on the map, with my finger."],
        ["The wheel stopped one slot before the big coins.", "It winks at you. It does that."],
        ["I raised the bet and got the smallest coins.", "And with the small bet the biggest?", "How do you know?"],
        ["My frame is new. Does it suit me?", "It suits you both, you and the picture."],
        ["I only have two friends in here.", "Now you have three."],
        ["Who sends me energy every day without a word?", "A secret admirer.", "Or my aunt."],
        ["Carnival Cay, and I still have not seen a clown.", "You have met the wheel, have you not?"],
        ["I dreamt that the totem talked to me.", "What did it say?", "Spin again."],
        ["What do I do with a bomb in the coin mine?", "Step back first."],
        ["The last present in the tree is always the best.", "I never get that far. My snowballs!"],
        ["I have been on {island} for days.", "Nobody is chasing you.", "The cannons are."],
        ["morning|Good morning! Who has raided me while I slept?", "All of us. In turns."],
        ["morning|Breakfast first or the wheel first?", "The wheel. Toast can wait."],
        ["night|The moon is up, and my airship is nearly done.", "Then fly it home before bedtime."],
        ["night|Last spin for today.", "See you in ten minutes."],
        ["new|My very first islands! What is the big wheel for?", "For everything. Welcome!"],
        ["old|In my day we built islands by hand.", "With what?", "With sand. And then the tide came."],
        ["old|I need my glasses to find the small shields.", "They are the ones that are never there."],
    ];

    public static readonly string[][] Clan =
    [
        ["morning|Morning, all! Who needs energy?", "Always me. Thank you!"],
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
        ["Somebody from our own clan has attacked me!", "The wheel chose you. I only pressed the button."],
        ["night|Good night, clan.", "Good night! Same time tomorrow."],
        ["I need two more attacks for my task.", "Hit somebody from another clan, please.", "Promised."],
        ["Who is that new face in our list?", "Be nice. We were all new once."],
        ["I asked for a card and got three answers. You are the best.", "We know."],
        ["Which clan is above us?", "One that should enjoy the view while it lasts."],
        ["The boss is down to half his strength. Anybody with shells?", "Two left. They are yours."],
        ["My coins are all spent. Raid me now!", "What would be the point?", "Exactly."],
        ["I put our crest on my airship.", "Is that what it was? I thought it was a stain."],
        ["Energy sent to everybody. Good luck!", "Got it! It is gone already."],
        ["How do you get so many stars?", "I repair at once and sleep later."],
        ["The clan shop has energy again.", "I have points for exactly one.", "One is one."],
        ["We are so many now that I have to learn the names.", "I am the one who forgets them."],
        ["My shields are full and I am bored.", "Send somebody a card. It helps against everything."],
        ["Can we be first this week?", "If everybody spins once more.", "I will spin ten times more, to be safe."],
        ["{island} will be finished this weekend, I promise.", "You promised that on the last island, too.", "And it was true!"],
        ["morning|Energy for breakfast, anyone?", "With honey, please."],
        ["night|Who is still awake?", "My cannon and I."],
    ];

    /// <summary>Hung on a call to a boss, for everybody to read.</summary>
    public static readonly string[] Helpless =
    [
        "Who helps me in the dungeon?", "A boss, and I am all alone. Anybody?", "My cannon is too small for this one. Help!", "Free shots at a very big target. Come in!",
        "The boss laughs at me. Who wants to laugh back?", "Bring your shells, I have brought the boss.", "It is dark down here, and something breathes.",
        "Whoever comes now gets a share of the treasure.", "I only wanted to look. Now he is awake. Help?", "Five shells left, and he has a thousand hearts.",
    ];

    /// <summary>Said by somebody who has just shot at the player's island.</summary>
    public static readonly string[] Attacked =
    [
        "Sorry about the {part}, {name}. My finger slipped. Twice.", "{name}, your {part} is lovely. Was lovely.",
        "That was me at {name}'s place. The cannon says hello.", "{name}, call it a renovation.", "Did you hear that bang? {name} did.",
        "I only wanted to wave at {name}. With the cannon.", "I aimed at the sea and hit {name}'s {part}. Honestly.", "{name}, next time I will knock first.",
        "My wheel said cannon, and my cannon said {name}.", "Somebody should tell {name} about shields.", "Nothing personal, {name}. Your {part} was in the way.",
        "One shell, one {part}. {name}, you still have the beach.",
    ];

    public static readonly string[] Blocked =
    [
        "{name} has a shield. I have a dent.", "Bounced right off {name}'s shield. Respect!", "Who taught {name} about shields? Unfair.",
        "My shell says {name}'s shield is very hard.", "Note to self: {name} is at home.", "{name}'s shield goes bong. A nice sound, really.",
        "I came, I shot, {name} laughed.", "A whole shell for nothing. Well kept, {name}!", "{name} was ready for me. How?",
        "Next time I will wait until {name} is asleep.",
    ];

    /// <summary>Said by somebody who has just taken some of the player's coins.</summary>
    public static readonly string[] Raided =
    [
        "{name} should not leave coins lying around like that.", "A small loan from {name}. Thank you!", "Found a spade, found {name}'s garden, found coins.",
        "{name}, I left you most of it. I am a gentle thief.", "Digging at {name}'s is always worth the trip.", "{name}, your chest was open. Almost open.",
        "I dug three holes at {name}'s. Two were for the look of it.", "Thank you for the coins, {name}. They will become a roof.",
        "{name} hides coins like my grandmother hides sweets.", "I was only looking for worms, {name}.",
    ];

    /// <summary>Said by somebody whose island the player has hit.</summary>
    public static readonly string[] Hit =
    [
        "{name}! My {part}! I had just painted it!", "Whoever {name} is: I will remember that name.", "Ouch. Nice shot, {name}.",
        "There goes my {part}. Thank you, {name}. Not.", "{name}, that was my favourite {part}.", "I see how it is, {name}. My cannon is loaded.",
        "Repairing again. {name} was here.", "Can {name} please aim at somebody else's {part}?", "It took me an evening to build that {part}, {name}.",
        "{name} one, my {part} nil.", "Who gave {name} a cannon?", "I turn round for one minute, and {name} shoots at my {part}.",
        "Fine, {name}. The old {part} was crooked anyway.", "{name}, I know where you live. It is on the map.", "Does {name} ever miss?",
        "Smoke over {island}. Greetings to {name}.", "I had one shield too few. {name} had one shell too many.",
        "Dear {name}, my {part} would like a word with you.",
    ];

    /// <summary>Said by the cash king whom the player has found.</summary>
    public static readonly string[] Dethroned =
    [
        "{name} has found me. I was the cash king for almost an hour.", "All my lovely coins... {name}, spend them well.",
        "Under the third palm tree! How did {name} know?", "I would like my crown back, {name}.", "Cash king one minute, {name}'s bank the next.",
        "{name} digs like a badger. All gone!", "Next time I will hide two palm trees further, {name}.", "My crown, my coins, my pride. In this order, {name}.",
        "I knew I should have built something. Congratulations, {name}!", "{name}, may I keep the hat at least?",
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
