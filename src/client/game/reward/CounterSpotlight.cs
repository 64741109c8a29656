using System.Collections;

namespace Snoutkin.Client;

/// <summary>A single prize on its way to its counter: everything else stands in half light.</summary>
public sealed class CounterSpotlight : Component
{
    private const string PrefabPath = "Assets/Reward/CounterSpotlight";
    private const float Dusk = .5f, FadeSeconds = .25f, Margin = 12;

    private static CounterSpotlight? s_last;

    [Child("Shade")] private Image _shade = null!;
    [Child("Glow")] private Image _glow = null!;
    [Child("Icon")] private Image _stand = null!;
    [Child("Icon/Picture")] private Image _icon = null!;
    [Child("Amount")] private Text _amount = null!;
    private Canvas? _raised;

    /// <summary>A counter stands out, perhaps above all windows: the next prize would open below it.</summary>
    public static bool IsLit => s_last.IsAlive();

    /// <summary>Several rewards, or one without a counter, need no light.</summary>
    public static IEnumerator Collect(List<RewardItemData> rewards, Action? onDone = null)
    {
        var helper = CommonAnimationHelper.Instance;
        if (rewards.Count != 1 || helper.GetTarget(rewards[0].PropertyName) is not { } counter)
        {
            yield return helper.PlayCollectEffect(rewards, onDone);
            yield break;
        }
        var request = GameAssetsManager.LoadAsset<Template>(PrefabPath);
        CounterSpotlight? light = null;
        try
        {
            yield return Wait.Until(request.IsLoadComplete);
            if (request.GetAsset(0) is Template template && Global.Canvas is { } canvas)
            {
                light = template.Create<CounterSpotlight>(canvas.Popup.Node);
                light.Shine(counter, rewards[0]);
            }
            yield return helper.PlayCollectEffect(rewards, null, () => light?.Hit());
            light?.Hit();
        }
        finally
        {
            if (light.IsAlive())
                light.GoOut();
            request.Unload();
        }
        onDone?.Invoke();
    }

    private void Shine(Node counter, RewardItemData reward)
    {
        s_last = this;
        Node.Position = counter.Position;
        if (PopupMgr.Instance.PopupActive)
            Uncover(counter, reward);
        PropertyUtils.SetRewardNumText(_amount, reward, "+{0}");
        _amount.Node.Scale = 0;
        // A counter in the corner has its amount below it, but not outside the screen.
        float most = Math.Max(0, (Global.CanvasSize.X - Math.Min(_amount.PreferredWidth, _amount.Node.Width)) / 2 - Margin);
        _amount.Node.LocalPosition += (Math.Clamp(Node.LocalPosition.X, -most, most) - Node.LocalPosition.X, 0);
        _shade.FadeTo(Dusk, FadeSeconds);
    }

    /// <summary>A window lies over the counter, unless it is its own. The main screen's corner with it comes before the window; for others their picture stands in.</summary>
    private void Uncover(Node counter, RewardItemData reward)
    {
        if (counter.GetInParents<UIWin>() is { } own && own.ID == UIManager.Instance.GetTopWinID())
            return;
        if (counter.GetInParents<UIMain>() is { } main && main.Node != counter)
        {
            while (counter.Parent != main.Node)
                counter = counter.Parent!;
            _raised = counter.Add<Canvas>();
            (_raised.OverrideSorting, _raised.SortingOrder) = (true, UIMain.OverPopupOrder);
            return;
        }
        _stand.Node.SetActive(true);
        StartRoutine(PropertyUtils.SetRewardIcon(_icon, reward));
    }

    protected override void OnDestroy()
    {
        if (_raised.IsAlive())
            _raised.Remove();
    }

    private void Hit()
    {
        if (!this.IsAlive())
            return;
        Tween.KillOf(_glow);
        Tween.Sequence(_glow.FadeTo(.75f, .05f), _glow.FadeTo(.2f, .2f)).Of(_glow);
        if (_amount.Node.Scale.X > 0)
            return;
        Tween.Sequence(_amount.Node.ScaleTo(1.2f, .12f, Ease.OutSine), _amount.Node.ScaleTo(1, .15f)).Of(_amount);
    }

    private void GoOut() =>
        Tween.Sequence(Tween.Wait(.35f), Tween.Together(_shade.FadeTo(0, FadeSeconds), _glow.FadeTo(0, FadeSeconds), _stand.FadeTo(0, FadeSeconds), _icon.FadeTo(0, FadeSeconds), _amount.FadeTo(0, FadeSeconds))).OnGone(Node.Destroy);
}
