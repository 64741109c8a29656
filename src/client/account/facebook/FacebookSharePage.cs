/*
 * Previews a post and lets the player send it, copy its link or save its picture. Show loads the
 * page; Fill sets the texts and gets the picture from the kept moments or by download, and
 * ShowPicture keeps its pixels for Post and Save. The result goes to _onResult: a sent post gives
 * a completed result, and leaving beforehand gives Cancel. Post takes the callback away while it
 * is under way and puts it back if sending fails with the page still open.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <param name="To">Whose page it is meant for; empty for one's own.</param>
/// <param name="Picture">An address, or the moment that the game has kept.</param>
public sealed record FacebookPost(string To, string Link, string Title, string Text, string Picture);

/// <summary>The stand-in's page to post on: a look at the post, and what else can be done with it.</summary>
public sealed class FacebookSharePage : Component
{
    private const string Path = "Assets/Share/SharePage";
    private const float PictureSeconds = 10, TipSeconds = 2;

    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Post")] private Button _postBtn = null!;
    [Child("Panel/Content/Copy")] private Button _copyBtn = null!;
    [Child("Panel/Content/Save")] private Button _saveBtn = null!;
    [Child("Panel/Content/Picture")] private Image _picture = null!;
    [Child("Panel/Content/Title")] private Text _title = null!;
    [Child("Panel/Content/Text")] private Text _text = null!;

    private FacebookPost _post = null!;
    /// <summary>
    /// Null until a picture has arrived. Post then leaves the picture out of the form, and the save
    /// button is off.
    /// </summary>
    private Pixels? _pixels;
    private Action<FacebookResult>? _onResult;

    public static void Show(FacebookPost post, Action<FacebookResult> onResult) => FacebookPages.Show<FacebookSharePage>(Path, page => page.Fill(post, onResult), () => onResult(FacebookResult.Cancel));

    protected override void Awake()
    {
        // Nobody is left to hear about it.
        this.Hear(EventNames.Logout, _ =>
        {
            // Cleared first, or OnDestroy would report a cancel.
            _onResult = null;
            Node.Destroy();
        });
        _closeBtn.OnClick += Node.Destroy;
        _postBtn.OnClick += () => CoroutineProxy.Start(Post());
        _copyBtn.OnClick += () => Utils.CopyStrToClipboard(_post.Link);
        _saveBtn.OnClick += Save;
    }

    private void Fill(FacebookPost post, Action<FacebookResult> onResult)
    {
        (_post, _onResult) = (post, onResult);
        (_title.Content, _text.Content) = (post.Title, post.Text);
        _picture.Node.SetActive(false);
        // Save needs _pixels, so the button stays off until ShowPicture has set them.
        _saveBtn.Interactable = false;
        // A moment that the game has kept is shown at once; anything else is taken as an address
        // to download.
        if (ShareMoment.Find(post.Picture) is { } moment)
            ShowPicture(new Texture(post.Picture, moment));
        else
            DownloadHelper.DownloadTexture(post.Picture, ShowPicture, PictureSeconds);
    }

    private void ShowPicture(Texture? texture)
    {
        // A download can end after the page is gone, or without a picture; the post can still be
        // sent without one.
        if (!this.IsAlive() || texture?.Pixels is not { } pixels)
            return;
        _pixels = pixels;
        _picture.Sprite = Sprite.Of(texture);
        _picture.Node.SetActive(true);
        _saveBtn.Interactable = true;
    }

    /// <summary>A post that could not be sent stays here for another try. Once it is on its way, leaving the page does not call it back.</summary>
    private IEnumerator Post()
    {
        // This method is no iterator: its body runs at the click, and only the request is left to
        // the coroutine. With the field empty, closing the page from now on reports no cancel.
        var onResult = _onResult;
        _onResult = null;
        // Keeps a second click from sending the post twice.
        _postBtn.Interactable = false;
        var form = new WebForm { { "to", _post.To }, { "link", _post.Link }, { "title", _post.Title }, { "text", _post.Text } };
        if (_pixels != null)
            form.Add("picture", Convert.ToBase64String(PictureFile.WriteJpeg(_pixels, 75)));
        return HTTP.Ask("platform/post", form, reply =>
        {
            // With the page still open a failure is not reported: the callback goes back into its
            // field and the button works again.
            if (reply == null && this.IsAlive())
            {
                _onResult = onResult;
                _postBtn.Interactable = true;
                return;
            }
            if (this.IsAlive())
                Node.Destroy();
            // Reached after success, or after a failure when the page has been closed meanwhile;
            // the latter gives the network error and an empty raw result.
            onResult?.Invoke(new FacebookResult(false, reply == null ? Language.GetText("Common.BadNetwork") : "", reply == null ? "" : """{"didComplete":1}""", []));
        });
    }

    private void Save()
    {
        // Dots separate the time because Windows allows no colons in file names. Two saves within
        // one second share a name, and the later one replaces the earlier.
        string name = string.Create(CultureInfo.InvariantCulture, $"Snoutkin {Clock.LocalNow:yyyy-MM-dd HH.mm.ss}.jpg");
        string folder = Host.Current.PicturesFolder ?? DataFolder.File("Pictures");
        try
        {
            // Does nothing if the folder exists.
            Directory.CreateDirectory(folder);
            // The namespace is written out because this class has a constant named Path.
            File.WriteAllBytes(System.IO.Path.Combine(folder, name), PictureFile.WriteJpeg(_pixels!, 90));
            TopTip.Show(StringUtils.FormatLanguage("Share.Page.Saved", folder), TipSeconds);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A full disk or a folder without write access ends in a tip, and the page stays
            // usable.
            Debug.LogError("[FacebookSharePage] cannot save a picture: " + e.Message);
            TopTip.Show(Language.GetText("Share.Page.NotSaved"), TipSeconds);
        }
    }

    /// <summary>Whatever takes the page away counts as giving up.</summary>
    protected override void OnDestroy() => _onResult?.Invoke(FacebookResult.Cancel);
}
