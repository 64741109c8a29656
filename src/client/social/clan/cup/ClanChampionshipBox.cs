namespace Snoutkin.Client;

/// <summary>A stage's box: it stands still, shakes when it can be opened, and stays open.</summary>
public sealed class ClanChampionshipBox : Component
{
    private const string Still = "stillness", Shakes = "shake", Opens = "firstOpen", Open = "opened";

    [Child] private ClipPlayer _boxAnimation = null!;
    [Child("Closed")] private Image _closed = null!;
    [Child("Open")] private Image _open = null!;

    /// <summary>For each stage a closed one, then for each an open one.</summary>
    [FromTemplate] private Sprite[] _boxes = [];

    public void SetStage(int index)
    {
        int stages = _boxes.Length / 2;
        int stage = Math.Clamp(index, 0, stages - 1);
        (_closed.Sprite, _open.Sprite) = (_boxes[stage], _boxes[stages + stage]);
    }

    public void Show(bool isReached, bool isTaken) => _boxAnimation.Play(isTaken ? Open : isReached ? Shakes : Still, loop: isReached && !isTaken);

    public void PlayOpening() => _boxAnimation.Play(Opens);
}
