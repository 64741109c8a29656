namespace Snoutkin.Client;

// Amounts: digits bent along the rim, with the coins that they stand for below them.
public static partial class UIWheelItem
{
    private const float DegreesPerDigit = 4.6f, ArcRadius = 240;

    /// <summary>A dot is narrower than a digit: those beside it move up.</summary>
    private const float BesideDot = 1.1f;
    private const int CoinPileCount = 6;

    /// <summary>From the label towards the middle of the wheel, where icons stand.</summary>
    private const float CoinPileY = -70;

    private static readonly string[] ChineseKinds = ["Chinese", "ChineseTraditional", "ChineseSimplified"];

    public static Node GetMoneyItem(int value)
    {
        var item = new Node("Money");
        item.Add<Group>();
        CreateUI(item, value);
        AddCoins(item, value);
        return item;
    }

    private static void CreateUI(Node item, int value)
    {
        // There are pictures of digits and of one mark, which stands for any.
        string text = StringUtils.FormatBigNumber(value, 1);
        text = value < 10_000 ? string.Concat(text.Where(char.IsAsciiDigit)) : text.Replace(',', '.');
        int dot = text.IndexOf('.');
        bool isChinese = ChineseKinds.Contains(Language.CurrentLanguage);
        for (int i = 0; i < text.Length; i++)
        {
            string character = text[i].ToString();
            if (Global.Assets.GetWheelCommonSprite(GetSpriteName(character)) is not { } sprite)
                continue;
            float angle = DegreesPerDigit * (i - (text.Length - 1) * 0.5f);
            if (dot >= 0)
                angle += isChinese ? (i == dot ? 0.7f : i > dot ? 1.2f : 0) : Math.Sign(dot - i) * BesideDot;
            var digit = CreateImageGo(sprite);
            digit.Name = character;
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            digit.SetParent(item);
            (digit.LocalPosition, digit.Rotation) = ((sin * ArcRadius, cos * ArcRadius - ArcRadius), -angle);
        }
    }

    private static string GetSpriteName(string character) => character == "." ? "wheel_text_dot" : "wheel_text_" + character;

    /// <summary>Its own node has no width: only the digits count when the label is measured.</summary>
    private static void AddCoins(Node item, int value)
    {
        if (Global.Assets.WheelCommonAtlas?.Get("CoinPile" + CoinPileOf(value)) is not { } sprite)
            return;
        var place = new Node("Coins", item) { SizeDelta = Vec2.Zero, LocalPosition = (0, CoinPileY) };
        CreateImageGo(sprite).SetParent(place);
    }

    /// <summary>The richest slot of the wheel shows the chest, the poorest one coin.</summary>
    private static int CoinPileOf(int value) => Math.Clamp(1 + Global.UserData.WheelInfoData.GetItems()
        .Where(static slot => slot.EventType == WheelEventType.Money).Select(static slot => slot.Value).Distinct()
        .Count(other => other < value), 1, CoinPileCount);

    public static Node GetStarMutipleItem(int value)
    {
        var item = new Node("StarMutiple");
        item.Add<Group>();
        Add("StarMutipleIcon", (-34, -1));
        Add("StarMutiple" + value, (21, -2));
        return item;

        void Add(string spriteName, Vec2 place)
        {
            if (Global.Assets.GetWheelCommonSprite(spriteName) is not { } sprite)
                return;
            var part = CreateImageGo(sprite);
            part.SetParent(item);
            part.LocalPosition = place;
        }
    }
}
