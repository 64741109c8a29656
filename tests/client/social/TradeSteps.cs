namespace Snoutkin.Client.Tests;

/// <summary>What a player does in the windows of gifts and swaps, whatever is given away there.</summary>
public static class TradeSteps
{
    public static void OpenGift(this GameRun game)
    {
        game.Tap("UITradeFriendList/Send");
        game.Until("the gift can be chosen", () => game.Find("UIDonatePanle/Send") != null, seconds: 20);
        game.Seconds(1);
    }

    public static void OpenSwap(this GameRun game)
    {
        game.Tap("UITradeFriendList/Trade");
        game.Until("the swap can be put together", () => game.Find("UITradePanel/LargeButton") != null, seconds: 20);
        game.Seconds(1);
    }

    /// <param name="chooser">"Mine" or "Theirs".</param>
    /// <param name="kind">Counted from 1.</param>
    /// <param name="picture">Of the open list.</param>
    public static void Choose(this GameRun game, string chooser, int kind, string picture = "")
    {
        game.Tap(chooser + "/Open");
        game.Seconds(.3f);
        if (picture.Length > 0)
            game.SavePicture(picture);
        game.Tap(game.Get(chooser + "/Items").Children.Where(static node => node.Get<TradePropChooseItem>() != null).ElementAt(kind - 1));
        game.Seconds(.3f);
    }

    /// <summary>Looks at the first offer among the messages.</summary>
    /// <param name="answer">The button that it has: "Left" refuses or takes back, "Right" agrees.</param>
    /// <param name="picture">Of the messages.</param>
    public static void OpenOffer(this GameRun game, string answer, string picture = "")
    {
        game.Until("the offer is listed", () => game.Find("CheckButton") != null, seconds: 20);
        game.Seconds(1);
        if (picture.Length > 0)
            game.SavePicture(picture);
        game.Tap("CheckButton");
        game.Until("the offer is shown", () => game.Find("UITradePanel/" + answer) != null, seconds: 20);
        game.Seconds(1);
    }
}
