namespace Snoutkin.Engine;

/// <summary>What the game asks of the window and the system around it. Without a window everything answers, and nothing happens.</summary>
public class Host
{
    public static Host Current { get; set; } = new();

    public virtual string Clipboard { get; set; } = "";

    /// <summary>Opens a page in the player's browser. Only http and https addresses are opened.</summary>
    public virtual bool OpenAddress(string address) => false;

    public virtual void StartTyping() { }

    /// <param name="caret">In canvas units of the picture: input methods show their list beside it.</param>
    public virtual void PlaceTyping(Rect caret) { }
    public virtual void StopTyping() { }

    /// <summary>The scene as it stands, or none where nothing is drawn.</summary>
    /// <param name="part">Which part of it, in canvas units from the middle.</param>
    /// <param name="width">Of the picture, in pixels.</param>
    public virtual Pixels? TakePicture(Rect part, int width) => null;

    /// <summary>Where the player looks for pictures; none when the system has no such place.</summary>
    public virtual string? PicturesFolder => null;

    public virtual void CloseWindow() { }
    public virtual void Vibrate() { }

    /// <summary>Whether the screen may go dark while the game runs.</summary>
    public virtual bool KeepAwake { get; set; }

    /// <summary>The language of the system as "en" or "zh-CN".</summary>
    public virtual string Language => "en";

    public static bool IsWebAddress(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme is "http" or "https");
}
