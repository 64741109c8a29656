/*
 * Loads the flag chosen in the player's user data and puts it on the cloth, and loads it again
 * when the choice changes while the player's own island is shown. ShowFlagAnimator is a routine
 * that throws in the pole, lets it tremble and then shows the cloth.
 */
using System.Collections;

namespace Snoutkin.Client;

// The player's flag, which flies on the islands of others too.
public sealed partial class IslandView
{
    public void SetFlag()
    {
        // 0 stands for no choice and gives flag 1.
        int id = Global.UserData.FlagId == 0 ? 1 : Global.UserData.FlagId;
        // Kept in the list so that OnDestroy unloads it. The sprite can arrive after the view has
        // gone, hence the test in the callback.
        _requestList.Add(GameAssetsManager.LoadAsset<Sprite>("Assets/Flags/Flag" + id, sprites =>
        {
            if (!this.IsAlive())
                return;
            _flagClothImage.Sprite = sprites.FirstOrDefault();
            _flagClothImage.SetNativeSize();
        }));
    }

    private void OnPlayerFlagChaned(object? _)
    {
        if (_islandData?.IsSelf == true)
            SetFlag();
    }

    public void HideFlag()
    {
        _flagPoleTrans.SetActive(false);
        FlagCloth.SetActive(false);
    }

    /// <summary>The pole flies in, sticks and trembles; then the cloth is there.</summary>
    public IEnumerator ShowFlagAnimator(Action? callback)
    {
        var pole = _flagPoleTrans;
        // Flight and trembling change both place and pivot, so they are remembered and put back at
        // the end.
        var (place, pivot, foot) = (pole.LocalPosition, pole.Pivot, new Vec2(.5f, 0));
        pole.SetActive(true);
        FlagCloth.SetActive(false);
        pole.LocalPosition = place + (-380, 320);
        AudioPlayer.Play("Assets/Audio/NextIsland/Flag_1");
        AudioPlayer.Play("Assets/Audio/NextIsland/Flag_2", .2f);
        // Three full turns, so the pole arrives upright.
        yield return Tween.Sequence(
            Tween.Together(pole.RotateTo(-1080, .6f, Ease.OutSine), pole.LocalMoveTo(place, .6f, Ease.InSine)),
            Tween.Call(() =>
            {
                // From here the pole turns about its foot. For a centred pivot and a height of 100
                // the place moves down by 50, and the pole itself does not jump.
                Debug.Log("poleRtf.rect.height / 2: " + pole.Height / 2);
                (pole.Pivot, pole.LocalPosition) = (foot, place - (0, pole.Height / 2));
            }),
            Tween.Wait(.015f),
            pole.RotateTo(14, .03f),
            pole.RotateTo(-13, .05f),
            pole.RotateTo(12, .04f),
            pole.RotateTo(-11, .03f),
            pole.RotateTo(0, .02f));
        // If the island goes during the flight, the callback is not called.
        if (!this.IsAlive())
            yield break;
        FlagCloth.SetActive(true);
        (pole.Pivot, pole.LocalPosition) = (pivot, place);
        callback?.Invoke();
    }
}
