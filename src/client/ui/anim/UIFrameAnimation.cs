/*
 * Steps an image through a list of sprites with a routine that waits _frameTime between pictures.
 * Play starts the routine, by hand or from OnEnable when _startingPlay is set, and disabling stops
 * it without a callback. The index lives in a field, so it outlasts a stopped routine.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows a row of pictures one after the other, as a flip-book.</summary>
public sealed class UIFrameAnimation : Component
{
    [FromTemplate] private List<Sprite> _animationSprites = [];
    [FromTemplate] private Image? _image;
    [FromTemplate] private float _frameTime = 0.06f;
    [FromTemplate] private bool _startingPlay;
    private int _curFrameIndex;
    private Action? _completeCallback;

    [FromTemplate] public bool IsLoop { get; set; }

    protected override void Awake() => _image ??= Node.Find("Image")?.Get<Image>() ?? Get<Image>();

    protected override void OnEnable()
    {
        if (_startingPlay)
            Play();
    }

    protected override void OnDisable() => StopAllRoutines();

    /// <summary>Goes on with the picture it had reached.</summary>
    public void Play(Action? callback = null)
    {
        // Waking the node can run OnEnable, which may itself call Play without a callback. Setting
        // the callback and stopping routines afterwards leaves one run, with this caller's
        // callback.
        _image?.Node.SetActive(true);
        _completeCallback = callback;
        StopAllRoutines();
        StartRoutine(ShowFrames());
    }

    private IEnumerator ShowFrames()
    {
        while (_animationSprites.Count > 0)
        {
            // With three pictures the index reaches 3 one frame time after the last was shown, so
            // that one also gets its full time before the callback. A loop calls back after each
            // round.
            if (_curFrameIndex >= _animationSprites.Count)
            {
                _completeCallback?.Invoke();
                if (!IsLoop)
                    yield break;
                _curFrameIndex = 0;
            }
            if (_image != null)
                _image.Sprite = _animationSprites[_curFrameIndex];
            _curFrameIndex++;
            yield return Yielders.GetWaitForSeconds(_frameTime);
        }
    }
}
