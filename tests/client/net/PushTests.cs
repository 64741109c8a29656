/*
 * Messages from the server are played through EventCenter to the managers that the constructor
 * sets up, and the tests look at what comes out: the sentence about an attack, the player's data,
 * or the events raised. _events keeps the names of the listed events in the order they come. The
 * sentences are built from a small word table put in place of the Indonesian one, so the expected
 * texts do not depend on the real translations.
 */
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client.Tests;

public sealed class PushTests : ClientTest
{
    /// <summary>
    /// For the first case {0} is Ann, {1} is damaged and {2} is tree. The exclamation mark in the
    /// expected sentences is not part of these texts.
    /// </summary>
    private const string Words = """
        Attack.Result.Event.UnderAttack={0} {1} {2}
        Attack.Result.Event.UnderAttackDedaduz={0} and Dedaduz {1} {2}
        Attack.Result.Event.UnderAttackDefense={0} stopped {1}
        Attack.Result.Event.UnderAttackDefensePet=pet {0} stopped {1}
        Attack.Result.AttackAnotherBuilding={0} {1} {2}
        Attack.Reulst.Format.AttackAnotherBuilding={0}, {1}{2}
        Attack.Result.Status.Damaged=damaged
        Attack.Result.Status.Destroyed=destroyed
        Attack.Result.ObjectName.Shield=shield
        Attack.Result.ObjectName.MiniShield=mini shield
        Attack.Result.AnonymityPlayer=somebody
        Pet.PetName.1=Trunk
        Pet.PetName.2=Rex
        Pet.PetName.5=Dedaduz
        Island.PartNameArray0=tree
        Island.PartNameArray1=balloon
        """;

    private readonly List<string> _events = [];

    public PushTests()
    {
        // A language that no other test reads. What it lacks is said in English.
        BuiltInText.Replace("Localization/Indonesian/Language", Words);
        Language.CurrentLanguage = "Indonesian";
        // The table has to be replaced and the language chosen before Initialize, which loads the
        // words.
        Language.Initialize();
        Global.UserData = new UserData { Uid = 42 };
        var node = NewNode("managers");
        node.Add<GameStateMgr>();
        node.Add<PushEventMgr>();
        node.Add<CoinMinerMgr>();
        node.Add<ClanDonateMgr>();
        node.Add<RewardMgr>();
        node.Add<PurchaseMgr>();
        node.Add<ActivityCenterMgr>();
        // Only these events are noted. A notice that raises another one looks the same to the
        // tests as one that raises none.
        foreach (string name in (string[])[EventNames.ShieldAttackBroken, EventNames.IslandDataUpdateEvent, EventNames.CoinMinerTradeEvent,
                     EventNames.Logout, EventNames.NewMailEvent, EventNames.ClanDonateMsgUpdate, EventNames.GameTradeEvent,
                     EventNames.BroadcastPurchaseDelivery, EventNames.ScratchCardBroadcast])
            EventCenter.AddListener(name, _ => _events.Add(name));
    }

    public override void Dispose()
    {
        Global.UserData = new UserData();
        // Without this the next test could start in Indonesian.
        DevicePrefs.DeleteKey(PrefsKeys.Language);
        base.Dispose();
    }

    /// <summary>
    /// Takes the same way as a message from the socket, so the managers' own listeners do the work.
    /// </summary>
    private static void Push(string json) => EventCenter.Invoke(EventNames.OnServerPushMessage, JObject.Parse(json));

    /// <summary>
    /// The id counts the parts from 1, so 1 is PartNameArray0, the tree. Pet 1 hides the attacker's
    /// name, pet 5 is named beside him, and another pet adds a second half only if anotherBuilding
    /// is given, as a number or as text; damageType 1 is damaged and 2 destroyed. In a defence the
    /// shield is named, unless dfType is 2 for the pet or 3 for the mini shield. Without a valid
    /// part there is no sentence.
    /// </summary>
    [Theory]
    [InlineData("""{"name":"Ann","result":"damage","id":1}""", "Ann damaged tree!")]
    [InlineData("""{"name":"Ann","result":"gone","id":2}""", "Ann destroyed balloon!")]
    [InlineData("""{"name":"Ann","result":"damage","id":1,"attackPetId":1}""", "somebody damaged tree!")]
    [InlineData("""{"name":"Ann","result":"damage","id":1,"attackPetId":5}""", "Ann and Dedaduz damaged tree!")]
    [InlineData("""{"name":"Ann","result":"damage","id":1,"attackPetId":2,"anotherBuilding":2,"damageType":1}""", "Ann damaged tree, Rex damaged balloon!")]
    [InlineData("""{"name":"Ann","result":"gone","id":2,"attackPetId":2,"anotherBuilding":"1","damageType":2}""", "Ann destroyed balloon, Rex destroyed tree!")]
    [InlineData("""{"name":"Ann","result":"damage","id":1,"anotherBuilding":2}""", "Ann damaged tree!")]
    [InlineData("""{"name":"Ann","result":"defense","id":1}""", "shield stopped Ann!")]
    [InlineData("""{"name":"Ann","result":"defense","id":1,"dfType":2,"attackPetId":2}""", "pet Rex stopped Ann!")]
    [InlineData("""{"name":"Ann","result":"defense","id":1,"dfType":2,"attackPetId":1}""", "pet Trunk stopped Ann!")]
    [InlineData("""{"name":"Ann","result":"defense","id":1,"dfType":3}""", "mini shield stopped Ann!")]
    [InlineData("""{"name":"Ann","result":"damage","id":6}""", null)]      // an island has five parts
    [InlineData("""{"name":"Ann","result":"damage"}""", null)]
    public void AnAttackIsToldInOneSentence(string json, string? expected) => Assert.Equal(expected, PushEventMgr.DescribeAttack(JObject.Parse(json)));

    [Fact]
    public void AnAttackChangesTheIslandAndCracksAShield()
    {
        var player = Global.UserData;
        player.IslandData = new IslandData(JObject.Parse("""{"cur_orbelle":1,"building":[{},{},{},{},{}]}"""), isSelf: true);
        (player.Shield.Value, player.Star.Value) = (2, 9);
        // The message carries the island as it is after the attack, not the difference; % is
        // filled in with the shields that are left.
        const string attack = """{"msgType":"UserAttack","name":"Ann","result":"defense","id":1,"orbelle":{"shield":%,"star":7,"cur_orbelle":1,"building":[{"lv":3},{},{},{},{}]}}""";
        // Shields go from 2 to 1, so one was broken, and that event comes before the one for the
        // island.
        Push(attack.Replace("%", "1"));
        Assert.Equal((1, 7, 3), (player.Shield.Value, player.Star.Value, player.IslandData.GetIslandPartData(1).Lv));
        Assert.Equal([EventNames.ShieldAttackBroken, EventNames.IslandDataUpdateEvent], _events);
        // The same message again leaves the shields at 1. Only the island event is added, which
        // makes three.
        Push(attack.Replace("%", "1"));
        Assert.Equal(3, _events.Count);
        // Without an orbelle there is nothing to take over, and the amounts must stay as they are.
        Push("""{"msgType":"UserAttack","name":"Ann","result":"defense","id":1}""");
        Assert.Equal((1, 7), (player.Shield.Value, player.Star.Value));
    }

    /// <summary>
    /// The kind of a message may be a number or a text, and case matters: newmail is not NewMail.
    /// In an agreed trade the player's own Uid, 42, stands second when the event is raised and
    /// first when it is not. The content of a ScratchCard is JSON inside a string and is parsed a
    /// second time, so one row has it broken off.
    /// </summary>
    [Theory]
    [InlineData("""{"msgType":"NewMail"}""", EventNames.NewMailEvent)]
    [InlineData("""{"msgType":"MtkeyError"}""", EventNames.Logout)]
    [InlineData("""{"msgType":"ServerMsg","type":"quit"}""", EventNames.Logout)]
    [InlineData("""{"msgType":"ServerMsg","type":"news","message":"hello"}""", "")]
    [InlineData("""{"msgType":10000,"module":1,"item":{}}""", EventNames.ClanDonateMsgUpdate)]
    [InlineData("""{"msgType":"mining_trade_agree","params":[7,42,1,2]}""", EventNames.CoinMinerTradeEvent)]
    [InlineData("""{"msgType":"mining_trade_agree","params":[42,7,1]}""", "")]
    [InlineData("""{"msgType":"common_trade_send"}""", EventNames.GameTradeEvent)]
    [InlineData("""{"msgType":100009,"Rewards":[{"PropID":18,"Min":5,"Max":5}]}""", EventNames.BroadcastPurchaseDelivery)]
    [InlineData("""{"msgType":"ScratchCard","content":"[{\"UID\":7,\"Name\":\"Ann\",\"Pattern\":3},{\"UID\":42}]"}""", EventNames.ScratchCardBroadcast)]
    [InlineData("""{"msgType":"ScratchCard","content":"[{"}""", "")]
    [InlineData("""{"msgType":"SnoutkinParty","content":"[{\"Name\":\"Ann\",\"Priority\":3,\"Rewards\":[{\"PropID\":18}]}]"}""", "")]
    [InlineData("""{"msgType":"PublicRewards","rewardType":1,"params":["Ann"],"reward":[{"PropID":18,"Incr":5}]}""", "")]
    [InlineData("""{"msgType":"BuildingScore","levelRewards":[{"Reward":[{"PropID":18,"Min":5}]},{}]}""", "")]
    [InlineData("""{"msgType":"ClientReport","LogFiles":"../credentials"}""", "")]
    [InlineData("""{"msgType":"FriendSendEnergy"}""", "")]
    [InlineData("""{"msgType":"100003"}""", "")]
    [InlineData("""{"msgType":"newmail"}""", "")]
    [InlineData("{}", "")]
    public void NoticesFindTheirFeature(string json, string expected)
    {
        Push(json);
        // The names are joined, so a second event would fail the test as surely as a missing one;
        // an empty text means that none of the listed events came.
        Assert.Equal(expected, string.Join(' ', _events));
        // Broken or unknown messages must also pass without an exception in the log, which the
        // events alone would not show.
        Assert.DoesNotContain(Lines, l => l.Text.Contains("exception"));
    }
}
