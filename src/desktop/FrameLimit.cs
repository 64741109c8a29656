using Snoutkin.Engine;

namespace Snoutkin.Desktop;

/// <summary>Closes the window after some frames: for trying out the program without a player.</summary>
internal sealed class FrameLimit(int frames, string? picture, Window window) : Component
{
    private int _left = frames;

    protected override void LateUpdate()
    {
        if (--_left > 0)
            return;
        if (picture != null)
            window.SavePicture(picture);
        window.CloseWindow();
    }
}
