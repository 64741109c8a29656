/*
 * Loads the main screen's template, creates the screen and passes calls on to it.
 * LoadAssetAndCreate must have finished before there is a screen; until then, and after it was
 * destroyed, GetUIMain gives null and the other methods fall back to zero, an empty array or no
 * action.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Makes the main screen and is the way to it for everybody else.</summary>
public sealed class UIMainMgr : MonoSingleton<UIMainMgr>
{
    private const string TemplatePath = "Assets/UIMain/UI_Main";

    private GameAssetRequest? _request;
    private UIMain? _uiMain;

    public IEnumerator LoadAssetAndCreate()
    {
        // The request is held as long as the manager lives and is unloaded in OnDestroy, as the
        // screen comes from its template.
        _request = GameAssetsManager.LoadAsset<Template>(TemplatePath);
        yield return Wait.Until(_request.IsLoadComplete);
        if (_request.GetAsset(0) is not Template template)
        {
            Debug.LogError("[UIMainMgr] there is no main screen: " + TemplatePath);
            yield break;
        }
        _uiMain = template.Create<UIMain>(Global.Canvas.Content.Node);
        _uiMain.Node.SetAsFirstSibling();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _request?.Unload();
    }

    /// <summary>
    /// Turns a destroyed screen into null, so callers need just the null check.
    /// </summary>
    public UIMain? GetUIMain() => _uiMain.IsAlive() ? _uiMain : null;

    /// <summary>Where stars fly to, in the world; the middle of the screen while there is no main screen.</summary>
    public Vec2 GetStarCollectPosition() => GetUIMain()?.StarPosition ?? Vec2.Zero;
    public Vec2 GetCoinCollectPostion() => GetUIMain()?.CoinPosition ?? Vec2.Zero;
    public Vec2[] GetShieldSlotPositions() => GetUIMain()?.GetShieldSlotPositions() ?? [];

    public void SetOverPopup(bool isOverPopup) => GetUIMain()?.SetOverPopup(isOverPopup);

    public IEnumerator MoveOutView(UIMainMoveAnimatType type)
    {
        // Without a screen the coroutine ends at once, so waiting for it doesn't block the caller.
        if (GetUIMain() is { } main)
            yield return main.PlayMoveOutView(type);
    }

    public IEnumerator MoveBackView()
    {
        if (GetUIMain() is { } main)
            yield return main.PlayMoveBackView();
    }
}
