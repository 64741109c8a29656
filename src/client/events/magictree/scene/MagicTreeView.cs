/*
 * Holds the window in which the tree, the slingshot and the snoutkin are put together and filled
 * with one tree's data. OnOpen and BackSelfMagicTree both go through SetMagicTreeData, whose
 * routine loads what is missing, hands the tree to the parts and then calls back, so that whoever
 * covered the screen can lift the cover. The scene is built once and reused when the tree changes.
 * Hits and refreshes come back through PlayHitBoxReward and PlayMagicRefresh and are passed on to
 * the tree and the snoutkin.
 */
using System.Collections;

namespace Snoutkin.Client;

public sealed record MagicTreeViewParams(MagicTreeData treeData, Action openCallback);

/// <summary>A tree in the snow with the slingshot before it: the player's own, or a friend's.</summary>
public sealed class MagicTreeView : UIWin
{
    internal static readonly List<string> ReportPlace = ["3", "4", "0"];

    [Child("Content")] private Node _contentTrans = null!;
    [Child("Overlay")] private MagicTreeUI _uiView = null!;
    private PineTree? _pineTree;
    private Slingshot? _slingshot;
    private MagicTreeFunySnout? _funySnout;
    private SpriteAtlas? _atlas;
    /// <summary>
    /// The first is the tree the window was opened with, to which the way back leads. The second is
    /// the one on view and changes with each visit.
    /// </summary>
    private MagicTreeData? _magicTreeData, _shown;
    private Action? _onShown;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not MagicTreeViewParams view)
        {
            CloseWithoutParam();
            return;
        }
        _magicTreeData = view.treeData;
        SetMagicTreeData(view.treeData, view.openCallback);
        AudioPlayer.Instance.PlayMusic(MagicTreeAssetsMgr.Instance.GetBackgroundAudioName(), true);
    }

    /// <summary>Whoever visits a friend stays there.</summary>
    protected internal override void OnRenew()
    {
        // Only a tree with PlayerData has an owner to ask for; others are left as they are.
        if (_shown is not { PlayerData: { } owner } tree)
            return;
        MagicTreeMgr.Instance.StartRoutine(MagicTreeMgr.Instance.RequestMagicTreeData(owner.Uid, data =>
        {
            if (data == null)
                return;
            // Fills the same object that the parts already hold, so redrawing the presents is
            // enough. It is filled even if another tree has come on view meanwhile, and only the
            // redrawing is left out.
            tree.InitWithJson(data);
            if (this.IsAlive() && _shown == tree)
                _pineTree?.UpdateGiftBoxs();
        }));
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Whoever covered the screen for the tree hears of it, also when an attack closes it before.
        TellShown();
        AudioPlayer.Instance.PlayMusic(AudioNames.GameBackground, true);
    }

    /// <summary>A friend's tree leads back to the own one first.</summary>
    public override void HandlerForBackButton() => _uiView.Leave();

    public void SetMagicTreeData(MagicTreeData tree, Action? callback)
    {
        (_shown, _onShown) = (tree, callback);
        StartRoutine(SetContent(tree));
    }

    private void TellShown()
    {
        // Cleared before the call, so it is told once even if the callback closes the window and
        // OnClose comes here again.
        var told = _onShown;
        _onShown = null;
        told?.Invoke();
    }

    private IEnumerator SetContent(MagicTreeData tree)
    {
        var assets = MagicTreeAssetsMgr.Instance;
        // Atlas and scene stay for later trees, so a change of tree skips straight to filling the
        // parts.
        if (_atlas == null)
            yield return assets.LoadMagicTreeSpriteatlas(atlas => _atlas = atlas);
        if (_pineTree == null)
        {
            yield return assets.LoadMagicTreeContentTemplate(Build);
            yield return assets.Dress(_contentTrans);
        }
        // Still null if the template or one of its parts was missing. Closing leads through
        // OnClose, which makes the pending callback.
        if (_pineTree == null)
        {
            // Nobody is left behind the cover of a tree that cannot be shown.
            CloseWithoutParam();
            yield break;
        }
        // One check of the tree covers all three parts, because Build sets it only if the other
        // two were found.
        _funySnout!.InitUI(_atlas);
        _slingshot!.InitUI(this, _pineTree, tree);
        _pineTree.InitUI(_atlas, tree.BoxItemList);
        _uiView.SetCurMagicTreeData(this, tree);
        // Waited for before the callback, so the cover isn't lifted from a slingshot without its
        // pictures.
        yield return _slingshot.LoadSprites();
        TellShown();
    }

    private void Build(Template? template)
    {
        if (template?.Create(_contentTrans) is not { } content)
            return;
        _funySnout = content.Find("Platform/FunnySnout")?.Get<MagicTreeFunySnout>();
        _slingshot = content.Find("Platform/Slingshot")?.Get<Slingshot>();
        _pineTree = _funySnout == null || _slingshot == null ? null : content.Find("Platform/Pinetree")?.Get<PineTree>();
    }

    /// <summary>
    /// The tree is changed behind the cloud, which leaves only when the own tree has called back.
    /// </summary>
    public void BackSelfMagicTree() => ScreenTransitionCloud.ShowCloud(() => SetMagicTreeData(_magicTreeData!, static () => ScreenTransitionCloud.HideCloud()));

    public void PlayHitBoxReward(int boxIndex, RewardItemData reward)
    {
        // Draws the visibility now in the box data, so the caller must have updated that first. It
        // happens even for an empty reward, as the present is gone either way.
        _pineTree!.UpdateGiftBoxs();
        // Somebody else may have been faster.
        if (reward.Num > 0)
            _funySnout!.PlayRewardAnimat(_pineTree.GetBoxMarkPosition(boxIndex), reward);
    }

    /// <summary>
    /// Does nothing while the scene hasn't been built.
    /// </summary>
    public void PlayMagicRefresh(bool noWaterAnimat) => _pineTree?.PlayMagicRefresh(noWaterAnimat);
}

/// <summary>Asks before a magic bottle is emptied.</summary>
public sealed class MagicBottleConfirmDialog : UIWin
{
    [Child("Panel/Content/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Content/Cancel")] private Button _cancelBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _cancelBtn.OnClick += CloseWithoutParam;
        // MagicTreeUI gets this value in its onClose handler and uses the bottle only for true.
        _confirmBtn.OnClick += () => Close(true);
    }
}
