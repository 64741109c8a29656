/*
 * Holds the pets' tables and runtime data and decides when they are loaded. Entering the main
 * scene starts InitPet, which loads the tables and then asks for the pets until some arrive.
 * OpenPet leads a player with a pet into the main window, and UnlockedPetModule fetches the first
 * pet for one without. The requests and the toys in the class's other parts write into the same
 * Data and ToyStoreData.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>Knows the player's pets and asks the server for everything that is done with them.</summary>
public sealed partial class PetMgr : MonoSingleton<PetMgr>
{
    /// <summary>How reports of the shop call this place.</summary>
    internal static readonly List<string> ReportPlace = ["3", "3", "0"];

    public Pb.PetManagerConfigAry? PetMgrConfAry { get; private set; }
    public Pb.PetSkillManagerConfigAry? PetSkillMgrConfAry { get; private set; }
    public Pb.PropManagerConfigAry? PropMgrConfAry { get; private set; }
    public PetRuntimeData Data { get; } = new();
    public PetToyStoreInfo ToyStoreData { get; } = new();
    public PetFollowInfo petFollow { get; } = new();

    /// <summary>The player has looked after the pets since the login.</summary>
    public bool IsEnterPetView { get; set; }

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.EnterMainScene, OnLoginSucc),
        (EventNames.AnswerLost, _ => StartRoutine(GetInfo())),
        (EventNames.UnlockedPetModule, OnUnlockedPetModule),
    ];

    private void OnLoginSucc(object? _) => StartRoutine(InitPet());

    public IEnumerator InitPet()
    {
        yield return GetConfig();
        yield return GetInfo();
        // A failed request leaves the list empty, so it is repeated every ten seconds until there
        // is at least one pet.
        while (Data.Pets.Count == 0)
        {
            yield return Yielders.GetWaitForSeconds(10);
            yield return GetInfo();
        }
    }

    /// <summary>
    /// The tables are asked for one after the other, and none of them reports a failure here;
    /// IsConfigLoaded tells afterwards whether all three are there.
    /// </summary>
    public IEnumerator GetConfig()
    {
        var center = ConfigCenterMgr.Instance;
        yield return center.RequestConfig<Pb.PetManagerConfigAry>(ConfigKeys.PetManagerConfig, table => PetMgrConfAry = table);
        yield return center.RequestConfig<Pb.PetSkillManagerConfigAry>(ConfigKeys.PetSkillManagerConfig, table => PetSkillMgrConfAry = table);
        yield return center.RequestConfig<Pb.PropManagerConfigAry>(ConfigKeys.PropManagerConfig, table => PropMgrConfAry = table);
    }

    public static bool IsConfigLoaded()
    {
        var center = ConfigCenterMgr.Instance;
        return center.IsConfigLoaded(ConfigKeys.PetManagerConfig) && center.IsConfigLoaded(ConfigKeys.PetSkillManagerConfig)
            && center.IsConfigLoaded(ConfigKeys.PropManagerConfig);
    }

    /// <summary>
    /// The table keeps its ids as text, so the number is turned into text first. Null means that
    /// the table is not loaded or has no such row.
    /// </summary>
    public Pb.PetManagerConfig? GetPetConf(int id)
    {
        string text = id.ToString(CultureInfo.InvariantCulture);
        return PetMgrConfAry?.ary.Find(row => row.id == text);
    }

    public void SetFollowPetInfo(JToken? json)
    {
        // Parsed first, since the follower's number is copied from it; the two must stay equal.
        petFollow.Parse(json);
        Data.FollowPetID = petFollow.PetId;
    }

    /// <summary>What the bear adds to coins from the wheel: only at the player's side, and not on an empty stomach.</summary>
    public long ShareOfBear(long coins)
    {
        if (Data.FollowPetID != PetIds.Bear || Data.GetPetData(PetIds.Bear) is not { IsHungry: false } bear)
            return 0;
        // A toy helps from level 1 on. With a skill of 5 and a toy of 2 the share is reckoned from
        // 7, without a toy from 5.
        float toy = Data.GetPetToyData(PetIds.Bear) is { Level: > 0 } known ? known.CurSkillInfo : 0;
        return PetRules.Share(bear.CurSkillInfo + toy, coins);
    }

    public bool HasPet() => Data.FollowPetID > 0;

    public void OpenPet()
    {
        if (HasPet())
            StartRoutine(EnterPetMainView());
        else
            TopTip.Show(Language.GetText("Pet.Module.NeedUnlock"));
    }

    public IEnumerator EnterPetMainView()
    {
        yield return GetConfig();
        // The window needs all three tables, so it is not opened when one is missing, and one that
        // is already open is closed.
        if (!IsConfigLoaded())
        {
            TopTip.Show("Load Pet config fail.");
            UIManager.Instance.CloseWin(WinID.UIPetMainView);
            yield break;
        }
        yield return UIManager.Instance.OpenWin(WinID.UIPetMainView, null, true);
        // The window opens with what is known, and fresh data follows through PetRefreshData
        // without holding it up.
        StartRoutine(GetInfo());
    }

    /// <summary>The first pet is a present.</summary>
    private void OnUnlockedPetModule(object? _)
    {
        Debug.Log("UnlockPet");
        GameStateUtils.ActiveLoadingUntil(RequestHatchPet("free", static (isHatched, petId) =>
        {
            // On failure nothing opens and the egg stays, so the player can tap it again. On
            // success the entrance is redrawn through the callback given to the window.
            if (isHatched)
                UIManager.Open(WinID.UIPetHatchView, new UIPetHatchViewParam(petId, openPetView: true),
                    static _ => EventCenter.Invoke(EventNames.PetRefreshPetEntrance));
        }));
    }
}
