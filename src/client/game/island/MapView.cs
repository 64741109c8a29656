/*
 * Provides a window whose enter and exit motions do nothing.
 */
namespace Snoutkin.Client;

public sealed class MapView : UIWin
{
    public void PlayEnterAnimat(bool immediately) { }
    public void PlayExitAnimat() { }
}
