/*
 * Builds the bet button's view and plays its changes. CreateBet waits for InitView, plays the
 * opening effect and, on its "go" event, switches the feature on with a first UpdateBet. Later
 * changes come through PlayChangdAnimation, which slides the number, or hides the jump button and
 * plays the bang when the highest bet is reached. _isInBetChange and _isInSuperBetChange are set
 * while these run, and the click handlers ignore taps until both are cleared.
 */
using System.Collections;

namespace Snoutkin.Client;

// How the bet appears and changes.
public sealed partial class BetButton
{
    private static readonly Vec2 EffectPlace = (0, -53);
    /// <summary>
    /// Leave begins where Arrive ends, at (0, 12), the resting place of the number. So the old
    /// number goes out to the left while the new one comes in from the right.
    /// </summary>
    private static readonly Vec2[] Leave = [(0, 12), (-40, 7), (-70, 32)], Arrive = [(70, 32), (30, 7), (0, 12)];

    [FromTemplate] private Template? _betShowTemplate = null, _superBetEffctTemplate = null, _particleTemplate = null;
    [FromTemplate] private Sprite? _betBgSprite = null, _superBetBgSprite = null;
    private Node _betShowParent = null!, _coverImage = null!, _particleGo = null!;
    private Button _betButton = null!, _superBetButton = null!;
    private Image _betBgImage = null!;
    /// <summary>
    /// _betMultiple1 is the number at rest and _betMultiple2 the spare one; they change roles after
    /// each slide.
    /// </summary>
    private Text _betMultiple1 = null!, _betMultiple2 = null!, _superBetMultiple = null!, _superTip = null!, _betWord = null!;

    /// <summary>
    /// To be called once, since a second call would add the click handlers again.
    /// </summary>
    public void InitView(Node go)
    {
        _betShowParent = go.Find("Container")!;
        _betButton = _betShowParent.Find("BetNode/Bet")!.Get<Button>()!;
        _superBetButton = _betShowParent.Find("SuperBet")!.Get<Button>()!;
        _coverImage = _betShowParent.Find("Mask2")!;
        _betBgImage = _betButton.Node.Find("Image")!.Get<Image>()!;
        _betWord = _betButton.Node.Find("Word")!.Get<Text>()!;
        _betMultiple1 = _betButton.Node.Find("Multiple1")!.Get<Text>()!;
        _betMultiple2 = _betButton.Node.Find("Multiple2")!.Get<Text>()!;
        _superBetMultiple = _superBetButton.Node.Find("Multiple")!.Get<Text>()!;
        _superTip = _superBetButton.Node.Find("Super")!.Get<Text>()!;
        _particleGo = _superBetButton.Node.Find("Particle")!;
        _particleTemplate?.Create(_particleGo);
        _betButton.Node.SetActive(false);
        _superBetButton.Node.SetActive(false);
        _betButton.OnClick += OnBetButtonClicked;
        _superBetButton.OnClick += OnSuperBetButtonClicked;
        // Lets a waiting CreateBet go on, so the nodes it uses must be found before this.
        _isInitView = true;
        StartRoutine(LoadSvipBetMultipleConfig());
    }

    private static string TextOf(int multiple) => "×" + multiple;

    private IEnumerator CreateBet()
    {
        yield return Wait.Until(() => _isInitView);
        PlayEffect(_betShowTemplate, "Spine", () =>
        {
            _coverImage.SetActive(false);
            // A list that is not null marks the feature as shown; until then UpdateBet returns at
            // once.
            _validMultipleList ??= [];
            UpdateBet();
        }, null);
    }

    /// <summary>Plays a figure over the button. What it brings comes with its event "go", or at its end.</summary>
    private void PlayEffect(Template? template, string path, Action onGo, Action? onEnd)
    {
        var effect = template?.Create(_betShowParent);
        // An empty path means that the player sits on the effect's root. Without a template or
        // player both callbacks run right away, so a caller that waits for onEnd to unlock the
        // taps is not left locked.
        if ((path.Length > 0 ? effect?.Find(path) : effect)?.Get<ClipPlayer>() is not { } player)
        {
            effect?.Destroy();
            onGo();
            onEnd?.Invoke();
            return;
        }
        effect!.LocalPosition = EffectPlace;
        player.OnEvent = (name, _) =>
        {
            Debug.Log("[BetMgr] spineEvent Name:  " + name);
            // Only this event calls onGo; the end of the clip calls onEnd.
            if (name == "go")
                onGo();
        };
        player.OnComplete = _ =>
        {
            effect.Destroy();
            onEnd?.Invoke();
        };
        player.Play("animation");
    }

    private void ShowParticles() => _particleGo.SetActive(BetMgr.Instance.isBetBlastOnline);

    /// <summary>In some languages the word is too long for the band: the multiple says enough.</summary>
    private void ShowWord() => _betWord.Node.SetActive(_betWord.PreferredWidth * _betWord.MinSize <= _betWord.Node.Width * _betWord.FontSize);

    private void UpdateBetBgImg() => SetBackground(_betData!.CurMultiple < Top ? _betBgSprite : _superBetBgSprite);

    private void SetBackground(Sprite? sprite)
    {
        _betBgImage.Sprite = sprite;
        // The two backgrounds can differ in size, so the image takes its size from the new sprite.
        _betBgImage.SetNativeSize();
    }

    /// <summary>
    /// With 1, 2 and 5 on offer, going to 5 hides the jump button and plays the bang, going to 1
    /// restores the plain background and the jump button and slides, and going to 2 just slides.
    /// With a single multiplier there is just the slide.
    /// </summary>
    private void PlayChangdAnimation(int multiple)
    {
        bool hasChoice = _validMultipleList?.Count > 1;
        if (hasChoice && multiple == Top)
        {
            // No slide here: SetCurSuperMultiple writes the number when its effect says "go".
            HideSuperBet(SetCurSuperMultiple);
            return;
        }
        if (hasChoice && multiple == _validMultipleList![0])
        {
            SetBackground(_betBgSprite);
            ShowSuperBet();
        }
        _isInBetChange = true;
        _betMultiple2.Content = TextOf(multiple);
        _betMultiple2.Node.LocalPosition = Arrive[0];
        _betMultiple2.Node.SetActive(true);
        Tween.Together(BezierTo(_betMultiple1.Node, Leave, 0.15f), BezierTo(_betMultiple2.Node, Arrive, 0.15f)).OnGone(() =>
        {
            (_betMultiple1, _betMultiple2) = (_betMultiple2, _betMultiple1);
            // After the swap this is the number that has left.
            _betMultiple2.Node.SetActive(false);
            _betMultiple1.Node.LocalPosition = Arrive[^1];
            _isInBetChange = false;
        });
    }

    private static Tween BezierTo(Node trans, Vec2[] ctrlPoints, float time) => trans.Follow(ctrlPoints, time, Ease.Linear);

    /// <summary>
    /// Brings in the button that jumps to the highest bet, or hides it when that is 1. Taps stay
    /// locked until it has arrived.
    /// </summary>
    private void ShowSuperBet()
    {
        // Remembers which highest bet the button shows; OnEnergyChanged compares it to tell
        // whether to show it anew.
        _maxMultiple = Top;
        var button = _superBetButton.Node;
        // The pulse below loops, so it has to be stopped before the scale is animated again.
        Tween.KillOf(button);
        // With little energy a single bet is the highest, too: there is nothing to jump to.
        _isInSuperBetChange = Top > 1;
        button.SetActive(Top > 1);
        if (Top == 1)
            return;
        _superBetMultiple.Content = TextOf(Top);
        _superBetMultiple.Node.SetActive(false);
        _superTip.Node.SetActive(false);
        button.Scale = 0;
        Tween.Sequence(button.ScaleTo(1, 0.15f, Ease.OutSine), Tween.Sequence(
            button.ScaleTo(1.02f, 0.75f, Ease.OutSine), button.ScaleTo(1, 0.75f, Ease.OutSine)).Loop());
        // The number appears after 0.21 seconds at double size and has shrunk by 0.33, just before
        // the delayed call at 0.36 shows the word and unlocks the taps.
        Tween.Sequence(
            Tween.Wait(0.21f),
            Tween.Call(() =>
            {
                _superBetMultiple.Node.Scale = 2;
                _superBetMultiple.Node.SetActive(true);
            }),
            _superBetMultiple.Node.ScaleTo(1, 0.12f, Ease.InSine)).Of(_superBetMultiple);
        _superTip.Alpha = 0;
        Utils.DelayCall(() =>
        {
            _isInSuperBetChange = false;
            _superTip.Node.SetActive(true);
            _superTip.FadeTo(1, 0.12f, Ease.OutSine);
        }, 0.36f);
    }

    /// <summary>
    /// Swells and shrinks the button in 0.27 seconds, then switches it off. The lock set here is
    /// not lifted here: the callback has to see to it, as SetCurSuperMultiple does when its effect
    /// ends.
    /// </summary>
    private void HideSuperBet(Action? callback)
    {
        _isInSuperBetChange = true;
        var button = _superBetButton.Node;
        Tween.KillOf(button);
        Tween.Sequence(button.ScaleTo(1.12f, 0.12f, Ease.OutSine), button.ScaleTo(0, 0.15f, Ease.InSine)).OnEnd(() =>
        {
            button.SetActive(false);
            callback?.Invoke();
        });
    }

    /// <summary>The highest bet is reached: the button changes with a bang.</summary>
    private void SetCurSuperMultiple()
    {
        Debug.Log("[BetMgr] SetCurSuperMultiple ");
        PlayEffect(_superBetEffctTemplate, "", () =>
        {
            UpdateBetBgImg();
            // Read when the effect says "go", so a multiplier changed in the meantime shows its
            // latest value.
            _betMultiple1.Content = TextOf(_betData!.CurMultiple);
        }, () => _isInSuperBetChange = false);
    }
}
