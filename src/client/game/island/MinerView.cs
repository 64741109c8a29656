/*
 * Provides a window whose enter and exit calls change nothing.
 */
namespace Snoutkin.Client;

public sealed class MinerView : UIWin
{
    public void PlayEnterAnimat(bool immediately) { }
    public void PlayExitAnimat() { }
}
