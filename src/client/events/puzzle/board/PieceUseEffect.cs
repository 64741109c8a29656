/*
 * Animates a single piece from the tray to its place in the picture. InitView has to finish first,
 * as it loads the sprites and reports whether the piece can be shown. ShowAnimation then runs two
 * things side by side: the flight of the whole node, and Turn, which spins the picture and swaps
 * the blurred image for the real one through Flash. The caller's callback comes last, after the
 * landing clip.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A piece on its way into the picture: it turns over, flies and falls into its place.</summary>
public sealed class PieceUseEffect : Component
{
    /// <summary>
    /// Durations are counted in frames at 30 a second, so 15 frames last half a second.
    /// </summary>
    private const float frameTime = 1 / 30f, scale = 1;

    [Child("Light")] private Image _lightImg = null!;
    [Child("Blur")] private Image _blurImg = null!;
    [Child("Puzzle")] private Image _puzzleImg = null!;
    [Child("Pic")] private Image _picImg = null!;
    [Child("Star")] private ClipPlayer _starAnim = null!;
    [Child("Frame")] private ClipPlayer _kuangAnim = null!;

    /// <param name="callback">Gets whether the picture could be had.</param>
    public IEnumerator InitView(int skinId, int pieceId, Action<bool> callback)
    {
        bool? isHere = null;
        // The first answer counts: ??= ignores a later one, so isHere cannot change once the wait
        // below has ended.
        PuzzleAssetsMgr.Instance.CheckAndDownloadSkin(skinId, ok => isHere ??= ok);
        yield return Wait.Until(() => isHere != null);
        if (isHere == true)
        {
            yield return PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPiecePath(skinId, pieceId), sprite => _puzzleImg.Sprite = _picImg.Sprite = sprite);
            yield return PuzzleAssetsMgr.LoadSprite(PuzzleAssetsMgr.GetPieceBlurPath(skinId, pieceId), sprite => _blurImg.Sprite = sprite);
        }
        // Just the piece itself decides; a missing blur image does not stop the effect.
        callback(_puzzleImg.Sprite != null);
    }

    public void ShowAnimation(Vec2 endPos, float disFactor, Action callback)
    {
        AudioPlayer.Play(AudioNames.MissionIconFly);
        Fade(0);
        _starAnim.Node.SetActive(false);
        _kuangAnim.Node.SetActive(false);
        // At a factor of 1 the node waits 13 frames (0.43 s), moves for 17 and grows to 1.5 over
        // 25, then shrinks back within 5. The factor stretches moving and growing alone, so a
        // longer way takes longer while the wait and the shrinking stay as they are.
        Tween.Sequence(
            Tween.Together(
                Node.LocalMoveTo(endPos, 17 * frameTime * disFactor, Ease.OutSine),
                Node.ScaleTo(1.5f, 25 * frameTime * disFactor, Ease.OutSine)).After(13 * frameTime),
            Node.ScaleTo(1, 5 * frameTime)).OnEnd(() => Land(callback));
        Turn();
    }

    private void Land(Action callback)
    {
        AudioPlayer.PlayAt(AudioNames.PuzzlePlace, Node);
        _kuangAnim.Node.SetActive(true);
        // Set before Play, and cleared before the callback, so that the callback comes once per
        // landing.
        _kuangAnim.OnComplete = _ =>
        {
            _kuangAnim.OnComplete = null;
            callback();
        };
        _kuangAnim.Play("kuang");
    }

    private void Turn()
    {
        var picture = _puzzleImg.Node;
        Tween Widen(float to, int frames, Ease ease = Ease.OutQuad) =>
            Tween.Of(picture, to, frames * frameTime, () => picture.Scale.X, x => picture.Scale = (x, picture.Scale.Y), ease);
        // Changing only the X scale looks like turning. The first five steps take 10 frames, so
        // Flash comes while the node still waits its 13 frames. The width is then .045, nearly
        // edge on, which hides the swap of the images.
        Tween.Sequence(Widen(.185f, 2), Widen(scale, 2), Widen(.18f, 2), Widen(1, 2), Widen(.045f, 2), Tween.Call(Flash),
            Widen(.834f, 3), Widen(1, 19, Ease.OutSine)).Of(picture);
    }

    private void Flash()
    {
        _blurImg.Node.SetActive(false);
        _picImg.Node.SetActive(true);
        _starAnim.Node.SetActive(true);
        _starAnim.Play("guang");
        // The light rises over 3 frames and fades over 19, in step with the last two widening
        // steps in Turn.
        Tween.Sequence(Tween.Value(0, 1, 3 * frameTime, Fade, target: Node), Tween.Value(1, 0, 19 * frameTime, Fade, target: Node)).Of(Node);
    }

    private void Fade(float alpha) => _lightImg.Alpha = alpha;
}
