using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows pictures one after another.</summary>
public sealed class UIFrameAnimation : Component
{
    [FromTemplate] private List<Sprite> _animationSprites = [];
    [FromTemplate] private float _frameTime = 0.06f;
    [FromTemplate] private bool _loop;
    [FromTemplate] private bool _startingPlay = false;
    [Child("Image", Optional = true)] private Image? _childImage = null;
    private int _curFrameIndex;
    private Action? _completeCallback;

    public bool IsLoop { get => _loop; set => _loop = value; }

    private Image? Shown => _childImage ?? Get<Image>();

    protected override void OnEnable()
    {
        if (_startingPlay)
            Play();
    }

    public void Play(Action? callback = null)
    {
        Shown?.Node.SetActive(true);
        _completeCallback = callback;
        StopAllRoutines();
        StartRoutine(PlayFrames());
    }

    private IEnumerator PlayFrames()
    {
        if (_animationSprites.Count == 0)
            yield break;
        while (true)
        {
            if (_curFrameIndex >= _animationSprites.Count)
            {
                _completeCallback?.Invoke();
                if (!_loop)
                    yield break;
                _curFrameIndex = 0;
            }
            if (Shown is { } image)
                image.Sprite = _animationSprites[_curFrameIndex++];
            yield return Yielders.GetWaitForSeconds(_frameTime);
        }
    }
}
