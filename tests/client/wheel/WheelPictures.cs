/*
 * Loads the wheel, announces the bet of 3, waits four seconds and saves one picture, allowing no
 * faults.
 */
using Snoutkin.Engine;

namespace Snoutkin.Client.Tests;

/// <summary>How the wheel looks.</summary>
public sealed class WheelPictures : WheelStage
{
    [Fact]
    public void TheWheelStandsReady()
    {
        Global.UserData.BetData.CurMultiple = 3;
        Run(LoadView());
        EventCenter.Invoke(EventNames.BetMutileChanged);
        Seconds(4);
        SavePicture("wheel");
        Assert.Empty(Faults);
    }
}
