/*
 * Keeps a picture's address and loading options; the Image beside it is looked up at each read.
 */
namespace Snoutkin.Client;

/// <summary>A picture from the content server.</summary>
public sealed class UICdnImage : Component
{
    public bool LoadByRawUrl { get; set; }
    public bool showLoading { get; set; } = true;
    public bool hideBeforeLoad { get; set; } = true;
    public string Url { get; set; } = "";
    public Image? Image => Get<Image>();
}
