using System.Collections;

namespace Snoutkin.Client;

/// <summary>Lets pieces fly into the picture.</summary>
public sealed class PuzzleAnimationMgr : MonoSingleton<PuzzleAnimationMgr>
{
    private const string EffectPath = "Assets/Puzzle/PieceUseEffect";
    private const float FullWay = 600, ShortestWay = .6f;

    /// <param name="index">0 for the first piece.</param>
    /// <param name="startPos">On the screen.</param>
    /// <param name="endPos">In the world.</param>
    /// <param name="parent">The layer of the popups without one.</param>
    /// <param name="action">Comes in any case, also when there is nothing to show.</param>
    public IEnumerator UseEffect(int index, Vec2 startPos, Vec2 endPos, Node? parent, Action? action)
    {
        Template? template = null;
        yield return GlobalAssets.LoadAsset<Template>(EffectPath, loaded => template = loaded);
        var layer = parent ?? Global.Canvas.Popup.Node;
        if (template == null || !layer.IsAlive())
        {
            action?.Invoke();
            yield break;
        }
        var effect = template.Create<PieceUseEffect>(layer);
        effect.Node.LocalPosition = Screens.ScreenToLocal(layer, startPos);
        bool isReady = false;
        yield return effect.InitView(PuzzleAssetsMgr.Instance.skinId, index + 1, ok => isReady = ok);
        if (!effect.IsAlive() || !isReady)
        {
            effect.Node.Destroy();
            action?.Invoke();
            yield break;
        }
        var end = layer.WorldToLocal(endPos);
        float way = Math.Max(ShortestWay, (end - effect.Node.LocalPosition).Length / FullWay);
        effect.ShowAnimation(end, way, () =>
        {
            effect.Node.DestroyNow();
            action?.Invoke();
        });
    }
}
