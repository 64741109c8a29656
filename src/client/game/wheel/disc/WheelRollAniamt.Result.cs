/*
 * Plans how a running disc stops. RotateResult draws a phase by chance, lets SetupPhase turn the
 * slot into _endAngle, and resets _frameCount, from which LateUpdate then times the way down. The
 * disc's angle falls, so targets are negative and extra turns are subtracted.
 */
namespace Snoutkin.Client;

// Where and how the disc comes to rest.
public sealed partial class WheelRollAniamt
{
    private const int SlowFrames = 50, FastFrames = 20;

    private enum PhaseType { SpeedUp = 0, Scram = 1, SlowDown = 2, BackOut = 3, QuicklySlowDown = 4, QuicklyBackOut = 5, FastMode = 6 }

    /// <param name="itemData">The slot that the server chose; none after a failed spin, which ends on a whole number of turns.</param>
    public void RotateResult(WheelItemData? itemData, Action? callback)
    {
        _rotateEndCallback = callback;
        _curPhase = ChoosePhase(itemData, Dice.Next(100) * 0.01f);
        // Aims at the middle of the slot: with slots of 36 degrees, index 2 gives -(72 + 18) =
        // -90.
        float slot = itemData == null ? 0 : -(_divAngle * itemData.Index + _divAngle * 0.5f);
        var (delay, sound) = SetupPhase(slot);
        // A negative count tells LateUpdate that a disc below top speed must still accelerate
        // before the frames are counted.
        _frameCount = -1;
        Utils.DelayCall(() => PlayStopSound(sound), delay);
    }

    /// <summary>Coins come too often for much suspense; a raid may keep the player waiting.</summary>
    private static PhaseType ChoosePhase(WheelItemData? itemData, float chance)
    {
        var usual = IsFastMode() ? PhaseType.FastMode : PhaseType.Scram;
        if (itemData == null)
            return usual;
        bool isCommon = itemData.EventType is WheelEventType.Money or WheelEventType.StarMutiple;
        var (slowDown, backOut) = isCommon ? (0.028f, 0.07f) : (0.12f, 0.5f);
        // A draw of 0.3 lies between 0.12 and 0.5 and makes a raid roll back, while for coins it
        // exceeds 0.07 and gives the usual stop.
        return chance < slowDown ? PhaseType.SlowDown : chance < backOut ? PhaseType.BackOut : usual;
    }

    private (float Delay, string Sound) SetupPhase(float slot)
    {
        // Frames at steady speed before braking. An automatic spin that drew SlowDown or BackOut
        // also gets the longer count.
        _nonlinearDecFrames = _curPhase == PhaseType.FastMode ? FastFrames : SlowFrames;
        switch (_curPhase)
        {
            case PhaseType.SlowDown:
                (_endAngle, _deceleration) = (slot - 720, 0.05f);
                return (0.3f, AudioNames.WheelRollEnd2);
            case PhaseType.BackOut:
                bool isFar = GetAnglesAbsDiff(_lastDiscAngleZ % 360, slot) > 180;
                // Goes one slot beyond the target; RollBack later adds _divAngle again.
                _endAngle = slot - _divAngle - (isFar ? 360 : 720);
                return (isFar ? 0 : 0.3f, AudioNames.WheelRollEnd3);
            default:
                _endAngle = slot - (_curPhase == PhaseType.FastMode ? 720 : 360);
                return (0, AudioNames.WheelRollEnd1);
        }
    }

    /// <summary>
    /// Degrees upwards from the first angle to the second: -300 to -90 gives 210, -90 to -300 gives
    /// 150.
    /// </summary>
    public static float GetAnglesAbsDiff(float curAngle, float endAngle) =>
        curAngle <= endAngle ? endAngle - curAngle : endAngle - curAngle + 360;
}
