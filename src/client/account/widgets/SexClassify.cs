/*
 * Puts the sprite at the sex's number into img, so sp has to hold the male picture at 0 and the
 * female one at 1; a number outside sp changes nothing.
 */
namespace Snoutkin.Client;

/// <summary>A picture for a player's sex.</summary>
public sealed class SexClassify : Component
{
    public enum Sex { male = 0, female = 1 }

    public static class SexName
    {
        public const string Male = "Male";
        public const string Female = "Female";
    }

    public Image? img;
    public Sprite[] sp = [];

    public void SetSex(Sex sex)
    {
        if (img == null || (int)sex < 0 || (int)sex >= sp.Length)
            return;
        img.Sprite = sp[(int)sex];
        img.SetNativeSize();
    }
}
