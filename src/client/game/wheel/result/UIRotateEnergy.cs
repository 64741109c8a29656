using System.Collections;

namespace Snoutkin.Client;

/// <summary>Energy that the wheel gave.</summary>
public sealed class UIRotateEnergy : UIWin
{
    [Child("Skeleton")] private ClipPlayer _skeleton = null!;
    [Child("Skeleton")] private Group _skeletonGroup = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _skeleton.Node.SetActive(false);
    }

    public IEnumerator PlayEnergyAnimat()
    {
        Utils.DelayCall(static () =>
        {
            Global.UserData.Energy.ResumeValue();
            AudioPlayer.Play(AudioNames.WheelEnergyChange);
        }, 2);
        AudioPlayer.Play(AudioNames.WheelEnergyStart);
        AudioPlayer.Play(AudioNames.WheelEnergyTransform, 0.6f);
        yield return ResultClips.PlayUnseenFirst(_skeleton, _skeletonGroup, "animation");
        CloseWithoutParam();
    }
}

/// <summary>How the result windows play their figures.</summary>
internal static class ResultClips
{
    /// <summary>Shows the figure one frame later than it starts, so that it is never seen in its last pose. Ends with the clip.</summary>
    public static IEnumerator PlayUnseenFirst(ClipPlayer player, Group group, string clip)
    {
        group.Alpha = 0;
        player.Node.SetActive(true);
        player.SetupPose();
        player.Play(clip);
        yield return null;
        group.Alpha = 1;
        yield return UntilOver(player, clip);
    }

    public static Wait UntilOver(ClipPlayer player, string clip) => Wait.While(() => player.IsAlive() && player.IsPlaying && player.State == clip);
}
