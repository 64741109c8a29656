/*
 * Plays a coin win: for a multiplied result the multiplier window first, then the particle burst
 * with its sound, and later the bear's extra coins. OnResultMoney drives this and is started by
 * OnPlayResult. It ends shortly after the burst begins, so coins, sound and extra label go on
 * while the spin loop continues. Burst size follows the amount itself, while the sound follows its
 * rank among the wheel's present money slots.
 */
using System.Collections;

namespace Snoutkin.Client;

// Coins: the multiplier, the burst, and a sound that fits the slot's rank on the wheel.
public sealed partial class WheelEventMgr
{
    private const float HandBackDelay = 0.2f;
    private const int RichSlot = 100000, MostCoins = 700;

    /// <summary>
    /// Rows must stay in rising order, since the first one whose bound lies above the reward is
    /// taken. Bounds are exclusive: 4999 uses the first row, 5000 the second. The last bound is
    /// RichSlot, so each smaller reward finds a row.
    /// </summary>
    private static readonly (int Below, int MaxCoinNum, int MinCoinNum, float XMaxSpeed)[] Bursts =
        [(5000, 12, 7, 200), (15000, 18, 10, 250), (25000, 23, 15, 250), (50000, 28, 18, 280), (RichSlot, 35, 28, 280)];

    private int _winAudioId;

    private IEnumerator OnResultMoney(PlayResultData result)
    {
        if (result.Multiple > 1)
        {
            RotateMutileMoney? win = null;
            yield return OpenWin<RotateMutileMoney>(WinID.RotateMutileMoney, opened => win = opened);
            // If the window did not open, win is still null and the coins come without the
            // multiplier show.
            if (win != null)
                yield return win.StartRoutine(win.PlayMultipleAnimat(result));
        }
        bool isOver = false;
        PlayCoinAnimat(result.ItemData.Value, () => isOver = true);
        // Falls due after this routine has ended, for isOver is set HandBackDelay after the burst
        // starts, not when the coins are gone.
        Utils.DelayCall(() => PlayExtraMoneyAddAnimat(result), 1.7f);
        yield return Wait.Until(() => isOver);
    }

    public void PlayCoinAnimat(int rewardValue, Action? callback)
    {
        Global.UserData.Money.ResumeValue();
        CoinParticleEffect.PlayEffect(GetConfigData(rewardValue, static (tag, effect) =>
        {
            if (tag == CoinParticleEffect.End)
                effect.Destroy();
        }));
        Utils.DelayCall(() => callback?.Invoke(), HandBackDelay);
        Utils.DelayCall(static () => GuideMgr.Instance.InvokeEvent(GuideEvent.SpinMoneyComplete), 1.2f);
        // With the button held the next win comes before this one has rung out.
        AudioPlayer.Instance.FadeOut(_winAudioId, 0.15f);
        // The id is kept so that the next win can fade out this sound.
        _winAudioId = AudioPlayer.Play(GetRewardMoneyAudioName(rewardValue));
    }

    public static CoinParticleConfig GetConfigData(int rewardValue, Action<string, Node>? callback)
    {
        var popup = Global.Canvas.Popup.Node;
        var config = new CoinParticleConfig
        {
            Gravity = -3000,
            EmitSpeed = 600,
            StartScale = 0.3f,
            YSpeedAdjust = 200,
            EndScale = 1,
            BubbleEffectVisible = true,
            ContainerTrans = popup,
            StartPosition = popup.LocalToWorld((0, 200)),
            Callback = callback,
        };
        // Integer division adds 50 coins per full 100000, on top of 7: 100000 gives 57, 250000
        // gives 107. From 1400000 on the sum would be 707 or more, and MostCoins holds it at 700.
        if (rewardValue >= RichSlot)
            config.MaxCoinNum = config.MinCoinNum = Math.Min(MostCoins, rewardValue / RichSlot * 50 + 7);
        else
            (_, config.MaxCoinNum, config.MinCoinNum, config.XMaxSpeed) = Array.Find(Bursts, burst => rewardValue < burst.Below);
        // Rich rewards take no row from Bursts, so their speed has to be set apart.
        if (rewardValue >= RichSlot)
            config.XMaxSpeed = 280;
        return config;
    }

    public static string GetRewardMoneyAudioName(int rewardValue)
    {
        // Every island changes what the slots hold.
        var slots = Global.UserData.WheelInfoData.GetItems().Where(static slot => slot.EventType == WheelEventType.Money).OrderByDescending(static slot => slot.Value);
        // The index is the rank of the first slot, from the richest down, that the reward reaches.
        // With slots of 9000, 5000 and 2000 a reward of 5000 gets index 1, the "great" sound. A
        // reward below all slots, or a wheel without money slots, gives -1 and so the normal
        // sound.
        return slots.ToList().FindIndex(slot => slot.Value <= rewardValue) switch
        {
            0 => AudioNames.WheelGoldExcellent,
            1 or 2 => AudioNames.WheelGoldGreat,
            3 or 4 => AudioNames.WheelGoldGood,
            _ => AudioNames.WheelGoldNormal,
        };
    }

    /// <summary>The bear brings coins of its own, which float up from the middle.</summary>
    private static void PlayExtraMoneyAddAnimat(PlayResultData result)
    {
        if (result.ExtraAddMoney < 1 || PetMgr.Instance.Data.FollowPetID != PetIds.Bear)
            return;
        if (Global.Assets.CommonMoneyTextPrefab?.Create(Global.Canvas.Popup.Node) is not { } label)
            return;
        if (label.GetInChildren<Text>() is { } text)
            text.Content = "+" + StringUtils.FormatNumberWithSplit(result.ExtraAddMoney);
        label.Scale = 0.5f;
        // The label grows, rises by 50, then rises another 40 while fading, and is destroyed only
        // when the whole sequence is over.
        Tween.Sequence(
            label.ScaleTo(1, 0.12f),
            label.MoveBy((0, 50), 0.4f),
            Tween.Together(label.MoveBy((0, 40), 0.54f), label.GetOrAdd<Group>().FadeTo(0, 0.54f))).OnEnd(label.Destroy);
    }
}
