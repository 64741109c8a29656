using System.Collections;

namespace Snoutkin.Client;

/// <summary>Shows a picture from the content server on the image beside it, which stays hidden until it is there.</summary>
public sealed class UICdnImage : Component
{
    [FromTemplate] private string _urlPath = "";

    /// <summary>Holds the loading cover while the picture is on its way.</summary>
    [FromTemplate] internal bool _showLoading = true;
    [FromTemplate] private bool _hideBeforeLoad = true;
    [FromTemplate] private int _timeOutSec = 20;

    /// <summary>Shows the middle of a picture that is larger than the image.</summary>
    [FromTemplate] internal bool _useImageRect;

    private Image? _image;
    private bool _isReady, _loadSucc;
    private Action<bool>? _onDownloadComplete;

    /// <summary>The path is a whole address instead of one below the content root.</summary>
    public bool LoadByRawUrl { get; set; }

    public Image? Image => _image.IsAlive() ? _image : _image = Get<Image>();

    public string Url
    {
        get => _urlPath;
        set
        {
            if (value == _urlPath && _loadSucc)
            {
                PerformDownloadCompleteCallback(true);
                return;
            }
            _urlPath = value;
            // A template's own path waits until the component is alive.
            if (_isReady)
                LoadImage();
        }
    }

    protected override void Awake()
    {
        _isReady = true;
        if (_urlPath.Length > 0)
            LoadImage();
    }

    public void SetDownloadCompleteCallback(Action<bool>? callback) => _onDownloadComplete = callback;

    /// <summary>Loads it also when it is shown already.</summary>
    public void ForceLoadImage(string url)
    {
        _loadSucc = false;
        _urlPath = "";
        Url = url;
    }

    public void LoadImage()
    {
        var load = CoroutineProxy.Start(LoadImage(_urlPath));
        if (_showLoading && !load.IsDone)
            GameStateUtils.ActiveLoadingUntil(() => load.IsDone);
    }

    public IEnumerator LoadImage(string imageUrl)
    {
        if (Image is not { } image || string.IsNullOrEmpty(imageUrl))
        {
            PerformDownloadCompleteCallback(false);
            yield break;
        }
        image.Node.SetActive(!_hideBeforeLoad);
        Texture? texture = null;
        bool isDone = false;
        DownloadHelper.DownloadTexture(LoadByRawUrl ? imageUrl : GameConfig.CdnUrl + imageUrl, received => (texture, isDone) = (received, true), _timeOutSec);
        yield return Wait.Until(() => isDone);
        if (!this.IsAlive())
            yield break;
        if (texture != null)
        {
            image.Sprite = MakeSprite(texture, image.Node.Size);
            image.SetNativeSize();
        }
        PerformDownloadCompleteCallback(texture != null);
    }

    private Sprite MakeSprite(Texture texture, Vec2 room)
    {
        var whole = Sprite.Of(texture);
        if (!_useImageRect)
            return whole;
        var size = new Vec2(Math.Min(whole.Size.X, room.X), Math.Min(whole.Size.Y, room.Y));
        var corner = (whole.Size - size) / 2;
        return whole.Cut(new Rect(corner.X, corner.Y, size.X, size.Y));
    }

    public void PerformDownloadCompleteCallback(bool isSuccess)
    {
        _loadSucc = isSuccess;
        Image?.Node.SetActive(isSuccess);
        _onDownloadComplete?.Invoke(isSuccess);
    }
}
