namespace Snoutkin.Client;

// How a card comes, goes and is played.
public sealed partial class FunctionCardItem
{
    public void PlayAppearAniamtion()
    {
        Node.SetActive(true);
        (Node.Scale, _canvasGroup.Alpha) = (0.3f, 1);
        Tween.Sequence(Node.ScaleTo(1.2f, 0.08f), Node.ScaleTo(1, 0.1f, Ease.OutSine));
    }

    public void PlayDisAppearAniamtion() =>
        Tween.Together(Node.ScaleTo(0.3f, 0.15f), _canvasGroup.FadeTo(0, 0.15f)).OnEnd(() => Node.SetActive(false));

    /// <summary>Flashes, then shrinks to where it is put in. The callback comes whatever happens to the card on its way.</summary>
    public void PlayUseAniamtion(Vec2 pos, Action? callback)
    {
        _skeleton.Node.SetActive(true);
        _skeleton.OnComplete = name =>
        {
            Debug.Log(" PlayUseAniamtion name: " + name);
            _skeleton.Node.SetActive(false);
            Tween.Together(Node.ScaleTo(0.35f, 0.1f), Node.LocalMoveTo(pos, 0.1f)).OnGone(() => callback?.Invoke());
        };
        _skeleton.Play("work1");
    }
}
