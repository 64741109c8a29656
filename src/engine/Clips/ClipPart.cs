/*
 * Holds one node's state at rest and writes clip poses onto it relative to that state. ClipPlayer
 * fills Now, blends it with From during a change of clips, then calls Apply, which writes the
 * channels that some clip uses, besides tint and picture.
 */
namespace Snoutkin.Engine;

/// <summary>A node that clips move, with its place at rest.</summary>
internal sealed class ClipPart(Node node, ClipChannels channels)
{
    /// <summary>
    /// Read once, at construction; each pose starts from these values, so repeated calls do not add
    /// up.
    /// </summary>
    private readonly Vec2 _position = node.AnchoredPosition, _scale = node.Scale;
    private readonly float _rotation = node.Rotation;
    private readonly bool _isActive = node.ActiveSelf;
    private readonly Image? _image = node.Get<Image>();
    private readonly Graphic? _graphic = node.Get<Graphic>();
    private readonly Color _color = node.Get<Graphic>()?.Color ?? Color.White;
    private readonly Sprite? _sprite = node.Get<Image>()?.Sprite;
    private string? _shownPicture;
    private bool _isTinted;

    public Node Node => node;

    /// <summary>What the figure or its skin shows while no clip shows something else.</summary>
    public string? RestPicture { get; set; }

    /// <summary>A picture given by code covers all others.</summary>
    public Sprite? OwnSprite { get; set; }

    /// <summary>
    /// Fields, because tracks write into Now by reference.
    /// </summary>
    public ClipPose From = ClipPose.Rest, Now = ClipPose.Rest;

    public void Apply(in ClipPose pose, ClipPlayer player)
    {
        if ((channels & ClipChannels.Move) != 0)
            node.AnchoredPosition = _position + pose.Move;
        if ((channels & ClipChannels.Scale) != 0)
            node.Scale = _scale * pose.Scale;
        if ((channels & ClipChannels.Rotation) != 0)
            node.Rotation = _rotation + pose.Rotation;
        if ((channels & ClipChannels.Alpha) != 0)
            node.GetOrAdd<Group>().Alpha = Math.Clamp(pose.Alpha, 0, 1);
        // A clip can hide a part, but cannot show one that was inactive at construction.
        if ((channels & ClipChannels.Active) != 0)
            node.SetActive(_isActive && pose.IsActive);
        // _isTinted allows one more write after the tint returns to white, which takes the old
        // tint off.
        if (_graphic != null && ((channels & ClipChannels.Color) != 0 || _isTinted || player.Tint != Color.White))
        {
            _isTinted = player.Tint != Color.White;
            _graphic.Color = _color * pose.Color * player.Tint;
        }
        if (_image != null)
            ShowPicture(_image, pose.Picture ?? RestPicture, player);
    }

    private void ShowPicture(Image image, string? name, ClipPlayer player)
    {
        if (OwnSprite != null)
            image.Sprite = OwnSprite;
        else if (_shownPicture != name)
            image.Sprite = name == null ? _sprite : player.FindPicture(name) ?? _sprite;
        // While OwnSprite covers the image, the marker differs from a null name too, so removing
        // OwnSprite brings the picture back.
        _shownPicture = OwnSprite == null ? name : "";
    }
}
