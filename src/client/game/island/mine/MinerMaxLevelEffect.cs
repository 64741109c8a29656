/*
 * Darkens the screen, plays a light and closes itself after about 2.6 seconds (.1 + 2 + .5). A
 * Vec2 as parameter moves the light there; with anything else it stays where it is.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Celebrates an island on which all five miners work.</summary>
public sealed class MinerMaxLevelEffect : UIWin
{
    [Child("Mask")] private Image _mask = null!;
    [Child("Container")] private Node _containerTrans = null!;
    [Child("Container/Spine")] private ClipPlayer _spine = null!;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Set at each opening, because the closing fade leaves the mask at alpha 0.
        _mask.Color = Color.Black;
        _mask.Alpha = .5f;
        if (openParams is Vec2 place)
            _containerTrans.Position = place;
        StartRoutine(ShowAnimat());
    }

    public IEnumerator ShowAnimat()
    {
        yield return Yielders.GetWaitForSeconds(.1f);
        AudioPlayer.Play("Assets/Audio/Miner/MinerMaxLevel");
        _spine.Play("guang1");
        yield return Yielders.GetWaitForSeconds(2);
        yield return _mask.FadeTo(0, .5f);
        CloseWithoutParam();
    }
}
