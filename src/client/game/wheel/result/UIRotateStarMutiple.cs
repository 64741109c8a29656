/*
 * Plays the star count, the multiplier and the coins won, in that order, over a skeleton clip.
 * PlayStarMutipleAnimat drives the steps and waits for each tween that CountStars, ShowMultiple
 * and ShowMoney return. ShowMoney also starts the coin effect, and that effect's End callback, not
 * the routine, closes the window.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Coins for every star that the player has, several times over.</summary>
public sealed class UIRotateStarMutiple : UIWin
{
    [Child("Skeleton")] private ClipPlayer _skeleton = null!;
    [Child("Skeleton")] private Group _skeletonGroup = null!;
    [Child("StarMutiple")] private Image _starMutiple = null!;
    [Child("StarNum")] private Text _starNum = null!;
    [Child("Money")] private Text _money = null!;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Blanks the window on each opening; the steps switch their own parts on.
        _starMutiple.Node.SetActive(false);
        _starNum.Node.SetActive(false);
        _money.Node.SetActive(false);
        _skeleton.Node.SetActive(false);
    }

    /// <summary>Ends when the amount has been shown; the window stays until its coins have fallen.</summary>
    public IEnumerator PlayStarMutipleAnimat(int starMutiple, int starValue, int mutiple)
    {
        _starMutiple.Sprite = Global.Assets.GetWheelCommonSprite($"StarMutiple{starMutiple}b");
        _starMutiple.SetNativeSize();
        // Started without waiting, so the clip runs alongside the count.
        StartRoutine(ResultClips.PlayUnseenFirst(_skeleton, _skeletonGroup, "star_bet"));
        yield return null;
        // The delays all count from this moment, not from the steps below, so a change to the
        // waits or tween lengths shifts picture against sound.
        AudioPlayer.Play(AudioNames.StarMutipleStarGot1, 0.1f);
        AudioPlayer.Play(AudioNames.StarMutipleStarGot2, 0.2f);
        AudioPlayer.Play(AudioNames.StarMutipleMutipleShow, 1f);
        AudioPlayer.Play(AudioNames.StarMutipleGotMoney, 1.5f);
        yield return Yielders.GetWaitForSeconds(0.1f);
        yield return CountStars(starValue);
        yield return Yielders.GetWaitForSeconds(0.1f);
        _starNum.Node.SetActive(false);
        yield return ShowMultiple();
        // The cast on the first factor makes the whole product long: 50 * 100000 * 1000 is
        // 5,000,000,000, more than an int holds.
        yield return ShowMoney((long)starMutiple * starValue * mutiple);
    }

    private Tween CountStars(int stars)
    {
        _starNum.Node.SetActive(true);
        _starNum.Content = "0";
        // Rounds up on the way: of 7 stars, half a second gives 3.5 and shows 4. The end writes
        // the integer itself, as a float cannot hold every large count exactly.
        return Tween.Value(0f, stars, 1, count => _starNum.Content = StringUtils.FormatNumberWithSplit((long)MathF.Ceiling(count)), Ease.Linear, _starNum)
            .OnEnd(() => _starNum.Content = StringUtils.FormatNumberWithSplit(stars));
    }

    private Tween ShowMultiple()
    {
        var picture = _starMutiple.Node;
        picture.SetActive(true);
        (picture.Scale, _starMutiple.Alpha) = (3.5f, 0);
        return Tween.Sequence(
            Tween.Together(_starMutiple.FadeTo(1, 0.12f), picture.ScaleTo(1.08f, 0.12f)),
            picture.ScaleTo(1.2f, 0.1f),
            Tween.Wait(0.45f)).OnGone(() => picture.SetActive(false));
    }

    private Tween ShowMoney(long coins)
    {
        Global.UserData.Money.ResumeValue();
        CoinParticleAnimat(_money.Node.Position);
        _money.Content = StringUtils.FormatNumberWithSplit(coins);
        (_money.Node.Scale, _money.Color) = (0.8f, Color.White);
        _money.Node.SetActive(true);
        return Tween.Sequence(_money.Node.ScaleTo(0.9f, 0.6f, Ease.Linear), _money.FadeTo(0, 0.15f, Ease.Linear));
    }

    public void CoinParticleAnimat(Vec2 targetPosition) => CoinParticleEffect.PlayEffect(new CoinParticleConfig
    {
        EndScale = 4.5f,
        StartPosition = targetPosition,
        XMaxSpeed = 700,
        EmitSpeed = 300,
        StartScale = 0.3f,
        MaxCoinNum = 70,
        MinCoinNum = 10,
        EmitAreaWidth = 200,
        EmitAreaHeight = 50,
        ContainerTrans = Node,
        Callback = (tag, effect) =>
        {
            // Other tags are passed over; closing on them would take away the window, and the
            // coins in its node, too early.
            if (tag != CoinParticleEffect.End)
                return;
            effect.Destroy();
            CloseWithoutParam();
        },
    });
}
