/*
 * Draws the row of shields from the player's data and the worn skin. FindShieldSlots must run
 * first, as it fills the lists that the other methods index. SetShield then shows what is up and
 * what is locked, while a broken shield first plays a crack and lets the shown number catch up
 * afterwards. Skins arrive through asynchronous loads, either put in directly or swapped slot by
 * slot with a clip.
 */
using System.Collections;

namespace Snoutkin.Client;

// The row of shields: how many are up, how one breaks, and what they look like.
public sealed partial class UIMain
{
    /// <summary>Slots that are open to everybody.</summary>
    private const int ShieldNum = 3;
    private const string CrackPath = "Assets/UIMain/ShieldCrackAnimat";

    [Child("Right/Shields")] private Button _shieldsBtn = null!;
    private readonly List<MainShieldSlotItem> _shieldItemList = [];
    private readonly List<Node> _shieldList = [];
    private readonly List<Node> _lockIconList = [];

    private void FindShieldSlots()
    {
        _shieldsBtn.Node.GetAllInChildren(_shieldItemList);
        foreach (var slot in _shieldItemList)
        {
            // The three lists are filled in step, so one index means the same slot in each of
            // them.
            _shieldList.Add(slot.Node.Find("Shield")!);
            _lockIconList.Add(slot.Node.Find("LockIcon")!);
        }
    }

    /// <summary>During an attack or a raid the row only shows.</summary>
    private static void OnShieldsClick()
    {
        if (GameSceneController.Instance.CurrentSceneType is GameSceneType.Wheel or GameSceneType.Island)
            UIShieldSkin.Show();
    }

    public Vec2[] GetShieldSlotPositions() => [.. _shieldItemList.Select(static slot => slot.Node.Position)];

    /// <summary>
    /// The index counts from zero: without SVIP, slot 2 is still open and slot 3 is locked.
    /// </summary>
    public bool IsLock(int index) => !Player.IsSVIP && index >= ShieldNum;

    public void SetShield()
    {
        for (int i = 0; i < _shieldItemList.Count; i++)
        {
            // A shield is up while its index is below the count: with 2 shields, slots 0 and 1
            // show theirs and slot 2 hides it.
            _shieldList[i].SetActive(i < Player.Shield.realValue);
            _lockIconList[i].SetActive(IsLock(i));
        }
    }

    /// <summary>
    /// Takes the number still on show, since that tells which shield the player sees as the last
    /// one.
    /// </summary>
    private void OnShieldAttackBroken(object? _) => StartRoutine(PlayShieldCrackAnimat(unchecked((int)Player.Shield.ValueOnShow)));

    /// <summary>The last shield on show breaks; only then does the row tell the real number.</summary>
    public IEnumerator PlayShieldCrackAnimat(int num)
    {
        // The number counts from one, so 3 breaks the shield at index 2; zero or a number beyond
        // the row ends here.
        if (num < 1 || num > Player.MaxShieldCount || num > _shieldList.Count)
            yield break;
        var shield = _shieldList[num - 1];
        var request = GameAssetsManager.LoadAsset<Template>(CrackPath);
        yield return Wait.Until(request.IsLoadComplete);
        if (request.GetAsset(0) is not Template template)
            yield break;
        // The crack gets the same parent as the shield, which is why the local position can be
        // copied as it is.
        var crack = template.Create<UIFrameAnimation>(shield.Parent);
        crack.Node.LocalPosition = shield.LocalPosition;
        shield.SetActive(false);
        crack.Play(() =>
        {
            crack.Node.Destroy();
            request.Unload();
            // Comes after the crack has played, so that the shown number doesn't change while the
            // shield is still breaking.
            Player.Shield.ResumeValue();
        });
    }

    private void OnShieldSkinInfoBack(object? _) => ShowSkinSprites();

    private void ShowSkinSprites()
    {
        // Without a worn skin the template's own pictures stay.
        if (ShieldSkinMgr.Instance is not { IsDataBack: true, Data.CurrentWearSkin: { } worn } skins)
            return;
        CoroutineProxy.Start(skins.LoadMainSlotSprite(worn.ID, sprite => OnSkinSprite(sprite, static (slot, s) => slot.SetSlotBottom(s))));
        CoroutineProxy.Start(skins.LoadMainSlotIconSprite(worn.ID, sprite => OnSkinSprite(sprite, static (slot, s) => slot.SetSlotFront(s))));
    }

    private void OnSkinSprite(Sprite? sprite, Action<MainShieldSlotItem, Sprite> show)
    {
        // The load may end after the screen was destroyed, so the view is checked here and not
        // when the load starts.
        if (sprite != null && this.IsAlive())
            _shieldItemList.ForEach(slot => show(slot, sprite));
    }

    private void OnShieldSkinChangedShowMain(object? _) => StartRoutine(ShowShieldSkinChangeAni());

    public IEnumerator ShowShieldSkinChangeAni()
    {
        if (ShieldSkinMgr.Instance.Data.CurrentWearSkin is not { } worn)
            yield break;
        Sprite? back = null, icon = null;
        yield return ShieldSkinMgr.Instance.LoadMainSlotSprite(worn.ID, sprite => back = sprite);
        yield return ShieldSkinMgr.Instance.LoadMainSlotIconSprite(worn.ID, sprite => icon = sprite);
        // The clip swaps bottom and icon together, so one missing sprite leaves the whole row as
        // it was.
        if (back == null || icon == null)
            yield break;
        foreach (var slot in _shieldItemList)
        {
            slot.ShowChangeAni(back, icon);
            // One frame between the slots makes the change run along the row.
            yield return null;
        }
    }
}
