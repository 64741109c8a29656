namespace Snoutkin.Engine;

/// <summary>
/// A component that knows how large its node would like to be, as a text does. It calls <see cref="Layout.Changed"/>
/// when the answer may have become another one. The height is asked after the width has been set.
/// </summary>
public interface IPreferredSize
{
    float PreferredWidth { get; }
    float PreferredHeight { get; }
}
