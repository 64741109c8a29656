/*
 * Hands Tween.Of a getter and setter for the property, so each written value passes the setter's
 * checks and a changed one dirties the mesh.
 */
namespace Snoutkin.Engine;

/// <summary>Motions of pictures and texts.</summary>
public static class GraphicTweens
{
    public static Tween FadeTo(this Graphic g, float alpha, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(g, alpha, seconds, () => g.Alpha, v => g.Alpha = v, ease);

    public static Tween FillTo(this Image i, float amount, float seconds, Ease ease = Ease.OutQuad) =>
        Tween.Of(i, amount, seconds, () => i.FillAmount, v => i.FillAmount = v, ease);
}
