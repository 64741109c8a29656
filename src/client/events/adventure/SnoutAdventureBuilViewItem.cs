/*
 * Shows one part of the island and buys its next step. SetData draws the level, price and buttons
 * and starts loading the picture. A tap locks the buttons, announces the work and lets the manager
 * ask the server; OnBuyHandler takes the answer, and Finish, a second later, tells the result and
 * unlocks. When the whole island is done, a dialog follows that leads back to the map.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A part of the voyage's island: what stands, and the button for the next step.</summary>
public sealed class SnoutAdventureBuilViewItem : Component
{
    private const string MaxLevel = "5";
    private const float BuildSeconds = 1;
    private static readonly Vec2 s_pictureBox = new(104, 92);

    [Child("Level")] private Text _levelText = null!;
    [Child("Money")] private Text _moneyText = null!;
    [Child("LackMoney")] private Text _lackMoneyText = null!;
    [Child("Complete")] private Node _completeText = null!;
    [Child("Repair")] private Node _repairIcon = null!;
    [Child("Tick")] private Node _tickIcon = null!;
    [Child("BuildButton")] private Button _buildBtn = null!;
    [Child("RepairButton")] private Button _repairBtn = null!;
    [Child("Picture")] private Image _buildingIcon = null!;
    private SnoutAdventureBuildItemData? _data;
    private IslandPartData? _partData;
    private Routine? _loadPartCor;

    private static SnoutAdventureMgr Adventure => SnoutAdventureMgr.Instance;

    protected override void Awake()
    {
        foreach (var node in (Node[])[_buildingIcon.Node, _lackMoneyText.Node, _completeText, _tickIcon])
            node.SetActive(false);
        _buildBtn.OnClick += OnBtnClickHandler;
        _repairBtn.OnClick += OnBtnClickHandler;
    }

    public void SetData(SnoutAdventureBuildItemData data)
    {
        _data = data;
        // A load under way is left alone: it compares names at its end and fetches the newer
        // picture itself.
        if (_loadPartCor is not { IsDone: false })
            _loadPartCor = StartRoutine(LoadBuildingSprite(data.SpriteName));
        _levelText.Content = StringUtils.Format("{0}/{1}", data.Lv, MaxLevel);
        _completeText.SetActive(data.IsComplete);
        _tickIcon.SetActive(data.IsComplete);
        _repairBtn.Node.SetActive(data.IsNeedRepair);
        _repairIcon.SetActive(data.IsNeedRepair);
        _buildBtn.Node.SetActive(!data.IsComplete && !data.IsNeedRepair);
        UpdateMoneyText();
    }

    /// <summary>
    /// Needs SetData first, as it reads _data without a check. Both texts get the same amount and
    /// at most one is visible; a complete part shows neither.
    /// </summary>
    public void UpdateMoneyText()
    {
        _moneyText.Content = _lackMoneyText.Content = StringUtils.FormatBigNumber(_data!.Money, 1);
        _moneyText.Node.SetActive(!_data.IsComplete && _data.IsEnoughMoney);
        _lackMoneyText.Node.SetActive(!_data.IsComplete && !_data.IsEnoughMoney);
    }

    private void OnBtnClickHandler()
    {
        if (_data is not { IsComplete: false } part)
            return;
        if (!part.IsEnoughMoney)
        {
            // The shop hears what is missing: at a price of 1200 with 900 in hand, that is 300.
            QuickStoreMgr.Instance.OnMoneyNotEnought(part.Money - Global.UserData.Money.Value, ["2", ReportModule2.SnoutAdventure, "0"]);
            return;
        }
        AudioPlayer.Play("Assets/Audio/IslandBuild/IslandBuy");
        // Locked until Finish, so a second tap cannot buy again while the first purchase is under
        // way.
        SetButtons(false);
        // Keeps the level and state from before the purchase; the same object goes out again with
        // the finish event.
        _partData = new IslandPartData((int)part.PartType, part.Lv, (int)part.St);
        EventCenter.Invoke(EventNames.SnoutAdventureBuildOrRepairEvent, _partData);
        // Runs on the manager, not on this item, so the answer can come after the item is gone.
        // Hence the IsAlive checks in both later steps.
        Adventure.StartRoutine(Adventure.RequestSnoutAdventureBuy((int)part.PartType, OnBuyHandler));
    }

    private void SetButtons(bool isEnabled) => _buildBtn.Enabled = _repairBtn.Enabled = isEnabled;

    private void OnBuyHandler(bool isSucc, bool isAllComplete)
    {
        if (!this.IsAlive())
            return;
        // After an answered purchase the manager takes over the next island's parts only 1.5
        // seconds later, and that list no longer tells of this part. Its last level is therefore
        // set here, before Finish runs after 1 second.
        if (isSucc && isAllComplete)
            (_data!.Lv, _data.St) = (IslandPartData.MaxLevel, IslandPartSt.Normal);
        Utils.DelayCall(() => Finish(isSucc, isAllComplete), BuildSeconds);
    }

    private void Finish(bool isSucc, bool isAllComplete)
    {
        if (!this.IsAlive())
            return;
        // Both events go out after a failed purchase too; isSucc tells the listeners which it was.
        EventCenter.Invoke(EventNames.SnoutAdventureUpdateIslandEvent);
        EventCenter.Invoke(EventNames.SnoutAdventureFinishBuildOrRepairEvent, new SnoutAdventureFinishBuildOrRepairEventData(isSucc, _partData!));
        SetButtons(true);
        if (!isAllComplete)
            return;
        AudioPlayer.Play(AudioNames.OpenNextComplete);
        // The manager has already moved CurPos on, so 1 means that the stop at index 0 has just
        // been finished.
        bool isFirst = Adventure.AdventureData!.CurPos == 1;
        UIManager.Open(WinID.SnoutTipsDialog, new SnoutTipsDialogData(
            Language.GetText(isFirst ? "SnoutAdventure.Guide.Tips3" : "SnoutAdventure.BuildView.BuildComplete1"),
            Language.GetText(isFirst ? "SnoutAdventure.Guide.Tips5" : "SnoutAdventure.BuildView.BuildComplete2")), OnCloseHandler);
    }

    private static void OnCloseHandler(object? obj) => EventCenter.Invoke(EventNames.BackToMapViewEvent);

    /// <summary>One at a time: a change meanwhile is drawn right after it.</summary>
    public IEnumerator LoadBuildingSprite(string spriteName)
    {
        int island = _data!.IslandId;
        // Sprites come from the helper of this part's island, which must have its prefab first.
        yield return Wait.Until(() => Adventure.AssetHelper is { IslandPrefab: not null } loader && loader.IslandId == island);
        Sprite? picture = null;
        yield return Adventure.AssetHelper!.LoadIslandPart(spriteName, sprite => picture = sprite);
        if (_data.SpriteName != spriteName)
        {
            // Waiting for the newer picture inside this routine keeps _loadPartCor unfinished, so
            // SetData starts no second load beside it.
            yield return LoadBuildingSprite(_data.SpriteName);
            yield break;
        }
        _buildingIcon.Node.SetActive(picture != null);
        if (picture == null)
        {
            Debug.LogWarning("load part " + spriteName + " fail");
            yield break;
        }
        _buildingIcon.Sprite = picture;
        _buildingIcon.SetNativeSize();
        // The tighter side decides: a 208 by 92 picture gets min(0.5, 1) = 0.5. One of 52 by 46
        // would get 2, but the limit of 1 keeps small pictures at their own size.
        _buildingIcon.Node.Scale = MathF.Min(1, MathF.Min(s_pictureBox.X / picture.Size.X, s_pictureBox.Y / picture.Size.Y));
    }
}
