/*
 * Tests purchases that are paid on a web page instead of in the game. Start logs a player in and
 * puts a Browser in place of the platform's host, so an address the game opens is only remembered;
 * the test then reads that page over HTTP and presses its buttons. ComeBack plays the player's
 * return, after which the client may show a result or goods, and the diamonds are compared on
 * server and client. Host and platform are static state, captured per test and put back by
 * Dispose.
 */
using System.Text.RegularExpressions;
using Snoutkin.Engine;
using Snoutkin.Server;

namespace Snoutkin.Client.Tests;

/// <summary>Payments outside the game, on the pages of the own servers.</summary>
public sealed partial class PayTests : IDisposable
{
    /// <summary>The player's browser: it remembers the page and presses its buttons.</summary>
    private sealed class Browser : Host
    {
        private readonly HttpClient _client = new();

        /// <summary>
        /// Empty until the game first opens a page, which is why the tests wait for a length above
        /// zero. For a later page they compare with the address seen before.
        /// </summary>
        public string Address { get; private set; } = "";
        public bool IsMissing { get; init; }

        /// <summary>
        /// The address is remembered even when the answer is false, as it is for a missing browser.
        /// Tests also call this themselves to turn back to an earlier page.
        /// </summary>
        public override bool OpenAddress(string address)
        {
            Address = address;
            return !IsMissing && IsWebAddress(address);
        }

        /// <summary>
        /// Fetches the page anew at each call, so it shows the order's present state on the server.
        /// An error status throws.
        /// </summary>
        public string Read() => _client.GetStringAsync(Address).GetAwaiter().GetResult();

        /// <summary>Sends the page's first form whose text holds the words.</summary>
        public string Press(string words, string? button = null)
        {
            // The words may stand anywhere in the form's markup, attributes included. If no form
            // holds them, First throws and the test fails here.
            string form = Forms().Matches(Read()).Select(static m => m.Value).First(f => f.Contains(words, StringComparison.Ordinal));
            var fields = Fields().Matches(form).ToDictionary(static m => m.Groups[1].Value, static m => m.Groups[2].Value);
            // A browser sends only the button that was pressed, so its value is added to the
            // hidden fields by hand.
            if (button != null)
                fields["pay"] = button;
            // The form's target is resolved against the current page, so a relative action works
            // too.
            using var answer = _client.PostAsync(new Uri(new Uri(Address), Target().Match(form).Groups[1].Value), new FormUrlEncodedContent(fields)).GetAwaiter().GetResult();
            // After redirects this is the last address requested, so the next Read or Press
            // continues on the page where the player landed.
            Address = answer.RequestMessage!.RequestUri!.ToString();
            return answer.Content.ReadAsStringAsync().GetAwaiter().GetResult();
        }

        /// <summary>
        /// Both buttons belong to the form that carries txn_id; the value sent as pay decides, 1
        /// for paying and 0 for cancelling.
        /// </summary>
        public string Pay() => Press("txn_id", "1");
        public string Cancel() => Press("txn_id", "0");
    }

    /// <summary>
    /// Singleline lets the dot cross line breaks, and the lazy match stops at the first closing
    /// tag, so two forms on a page stay two matches.
    /// </summary>
    [GeneratedRegex("<form.*?</form>", RegexOptions.Singleline)]
    private static partial Regex Forms();

    /// <summary>
    /// Group 1 is the name and group 2 the value. The attributes must come in exactly this order,
    /// with single spaces; a field written otherwise is not sent.
    /// </summary>
    [GeneratedRegex("<input type=\"hidden\" name=\"(.*?)\" value=\"(.*?)\"")]
    private static partial Regex Fields();

    [GeneratedRegex("action=\"(.*?)\"")]
    private static partial Regex Target();

    /// <summary>
    /// xUnit creates the class anew for each test case, so these initialisers run before the test
    /// changes anything, and Dispose restores what they found.
    /// </summary>
    private readonly Host _before = Host.Current;
    private readonly string _platform = GameConfig.AppPlatform;

    public void Dispose()
    {
        Host.Current = _before;
        GameConfig.AppPlatform = _platform;
    }

    /// <summary>
    /// The login runs with the former host; the browser takes its place afterwards. The caller must
    /// dispose the game, which the tests do through a using on the tuple's first part.
    /// </summary>
    private static (GameRun Game, Browser Browser) Start(string country, bool hasBrowser = true)
    {
        var game = GameRun.LoggedIn(country: country, equip: static player => player.Record<IslandRecord>().Id = 5);
        var browser = new Browser { IsMissing = !hasBrowser };
        Host.Current = browser;
        // CurService may still be null after the login, and the pattern treats that as not ready.
        // Tapping earlier would find no goods.
        game.Until("the shop has its goods", static () => PurchaseMgr.Instance.CurService is { } shop && shop.IsExchangeListEnable(), seconds: 20);
        game.Seconds(4);
        return (game, browser);
    }

    private static void OpenDiamonds(GameRun game)
    {
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.Store, JumpFormType.None, new StorePopupParams(StoreTabType.Diamond, false, ["4", "0", "0"])));
        // The jump only runs as a coroutine, so nothing is open yet when Start returns. A visible
        // buy button shows that the list has been filled.
        game.Until("the goods are there", () => game.Sees("StorePopup/Panel/Content/List/Content") && game.Sees("Cell/Container/BtnBuy"));
        game.Seconds(2);
    }

    private static void BuyFirst(GameRun game)
    {
        // Inactive item views may be among the children, so the first active one is taken. This
        // returns right after the confirmation; waiting for the page is up to the caller.
        game.Tap(game.Get("StorePopup/Panel/Content/List").GetAllInChildren<StoreProductItemView>().First(static view => view.IsActiveAndEnabled).Node.Find("Container/BtnBuy")!);
        game.Seconds(1);
        game.Tap("PayExchConfirmDialog/Panel/Content/Confirm");
    }

    private static void Choose(GameRun game, string channel)
    {
        // The place in the list is also the place among the buttons. A channel the country lacks
        // gives -1, and the assertion then names it.
        int at = PurchaseMgr.Instance.GetPayChannelList().IndexOf(channel);
        Assert.True(at >= 0, channel + " is not offered");
        // Four channels still stand in a row; from the fifth on they are in the grid, with another
        // kind of button.
        bool isGrid = PurchaseMgr.Instance.GetPayChannelList().Count > 4;
        game.Tap(isGrid ? game.Get("StorePopup/Panel/Content/PayTypes/Grid").GetAllInChildren<TabButton>()[at].button.Node
            : game.Get("StorePopup/Panel/Content/PayTypes/Row").GetAllInChildren<PayTypeItem>()[at].Node);
        // The chosen number is turned into its enum name and compared with the text, so the
        // channel has to be written exactly like the enum member.
        game.Until("it is chosen", static () => ((PayChannelType)PurchaseMgr.Instance.PayChannel).ToString(), channel);
        game.Seconds(2);
    }

    /// <summary>
    /// What the server holds, as opposed to Global.UserData, which is the client's view. Comparing
    /// both uncovers goods that reached only one side.
    /// </summary>
    private static long Diamonds(GameRun game) => game.Server.Change(Global.UserData.Uid, static player => player.Amount(PropertyType.Diamond));

    /// <summary>The player leaves the window for the browser and comes back.</summary>
    private static void ComeBack(GameRun game)
    {
        // Focus is all that the game notices of the trip to the browser. The two seconds at the
        // end give it time to react.
        Stage.SetFocus(false);
        game.Seconds(1);
        Stage.SetFocus(true);
        game.Seconds(2);
    }

    [Theory]
    [InlineData("ID", "Telkomsel", "IDR 32,000")]
    [InlineData("MY", "Maxis", "MYR 9")]
    [InlineData("TH", "Truewallet", "THB 70")]
    [InlineData("TH", "Molpay", "THB 70")]
    public void APageTakesTheMoneyAndTheGoodsComeOnce(string country, string channel, string price)
    {
        var (game, browser) = Start(country);
        using var _ = game;
        long before = Diamonds(game);
        OpenDiamonds(game);
        Choose(game, channel);
        game.Until("the price is in that money", () => game.Sees(price));
        game.SavePicture("pay-" + channel);

        BuyFirst(game);
        game.Until("the page is open", () => browser.Address.Length > 0);
        Assert.Contains("TEST PAYMENT", browser.Read());
        Assert.Contains(price, browser.Read());
        Assert.Contains("Nothing was paid", browser.Cancel());
        ComeBack(game);
        // The cancelled order must have changed nothing, so the same starting amount serves for
        // the paid order that follows.
        Assert.Equal(before, Diamonds(game));

        // Away from the cancelled order the next one begins at once, and pressing twice pays once.
        BuyFirst(game);
        string old = browser.Address;
        game.Until("a new page is open", () => browser.Address != old);
        string address = browser.Address;
        Assert.Contains("Thank you", browser.Pay());
        game.Until("the game says so", () => game.Sees("PayResultPanel"));
        game.Seconds(1);
        game.SavePicture("pay-done");
        game.Tap("PayResultPanel/Panel/Content/Confirm");
        game.TakeRewards();
        ComeBack(game);
        // Another return and eight seconds give a second delivery the chance to appear. None may:
        // starting from 100, the server and the client must both hold 220, not 340.
        game.Seconds(8);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        Assert.Equal(before + 120, Diamonds(game));
        Assert.Equal(before + 120, Global.UserData.Diamond.Value);
        // The paid order's page has to answer with an error status, which GetStringAsync turns
        // into this exception. A new client is used, so nothing kept by the browser plays a part.
        Assert.ThrowsAny<HttpRequestException>(() => new HttpClient().GetStringAsync(address).GetAwaiter().GetResult());
        game.CheckLog();
    }

    [Theory]
    [InlineData("ID", "DANA")]
    [InlineData("CN", "Weixin")]
    public void WhatWasPaidWhileTheGameWasClosedIsShownAtTheNextStart(string country, string channel)
    {
        var (game, browser) = Start(country);
        using var _ = game;
        long before = Diamonds(game);
        OpenDiamonds(game);
        Choose(game, channel);
        BuyFirst(game);
        game.Until("the page is open", () => browser.Address.Length > 0);
        // The restart comes before the payment, so the money arrives while no player is logged in.
        // The goods must then be shown by the next login.
        game.Restart();
        game.Seconds(1);
        Assert.Contains("Thank you", browser.Pay());
        game.LogIn();
        game.TakeRewards();
        game.Check("the goods are there", static () => Global.UserData.Diamond.Value, before + 120);
        game.Seconds(3);
        // Coming back could prompt the client to look for deliveries again; the goods that were
        // already shown must not come twice.
        ComeBack(game);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        Assert.Equal(before + 120, Diamonds(game));
    }

    /// <summary>Where the table names a usual way to pay, it is chosen at the start.</summary>
    [Theory]
    [InlineData("HK", PurchaseType.Blibay, true)]
    [InlineData("HK", PurchaseType.Blibay, false)]
    [InlineData("CN", PurchaseType.WeiXin, true)]
    [InlineData("CN", PurchaseType.WeiXin, false)]
    public void APaymentAppSaysHowItWent(string country, string way, bool isPaid)
    {
        var (game, browser) = Start(country);
        using var _ = game;
        // Nothing is chosen by hand here: the country alone has to lead to this way of paying
        // before the shop is opened.
        game.Until("the app is the usual way", static () => PurchaseMgr.Instance.CurPurchaseType, way);
        game.Seconds(3);
        long before = Diamonds(game);
        OpenDiamonds(game);
        BuyFirst(game);
        game.Until("the page is open", () => browser.Address.Length > 0);
        Assert.Contains("TEST PAYMENT", browser.Read());
        string answer = isPaid ? browser.Pay() : browser.Cancel();
        Assert.Contains(isPaid ? "Thank you" : "Nothing was paid", answer);
        // A cancelled payment brings no goods, so there is nothing to take and waiting for them
        // would fail.
        if (isPaid)
            game.TakeRewards();
        ComeBack(game);
        game.Seconds(10);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        // Server and client are compared in one step: 120 more on both after paying, unchanged on
        // both after cancelling.
        Assert.Equal((before + (isPaid ? 120 : 0), before + (isPaid ? 120 : 0)), (Diamonds(game), Global.UserData.Diamond.Value));
        // Taken before the next purchase, so a different address proves that a new order was made
        // and not the old page reopened.
        string old = browser.Address;
        BuyFirst(game);
        game.Until("the next payment can begin", () => browser.Address != old);
        game.CheckLog();
    }

    [Fact]
    public void WhoClosesThePageWithoutPayingCanBuyAgain()
    {
        var (game, browser) = Start("HK");
        using var _ = game;
        OpenDiamonds(game);
        BuyFirst(game);
        game.Until("the page is open", () => browser.Address.Length > 0);
        // Neither button was pressed, so the first order is still undecided when the player
        // returns. It must not block the second.
        ComeBack(game);
        game.Seconds(10);
        string old = browser.Address;
        BuyFirst(game);
        game.Until("the next payment can begin", () => browser.Address != old);
    }

    [Fact]
    public void AnOfferThatIsPaidLateHasMovedOn()
    {
        var (game, browser) = Start("ID");
        using var _ = game;
        game.Server.Change(Global.UserData.Uid, static player => Events.Start(player, SixStagePack.Id, 86400));
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the offer is there", static () => GameRun.HasPack(SixStagePack.Id));
        // The store is never opened in this test, so the channel is set by the event and not
        // through Choose.
        EventCenter.Invoke(EventNames.PayChannelTypeSelected, nameof(PayChannelType.GOPAY));
        game.Seconds(3);

        // Two pages for the same package: the second cannot be paid any more.
        var pages = new List<string>();
        for (int i = 0; i < 2; i++)
        {
            CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SixStagePack, JumpFormType.None, null));
            game.Until("it opens", static () => UIManager.Instance.IsWinShowing(WinID.UISixStagePack));
            game.Seconds(2);
            game.Tap(game.Get("UISixStagePack/Page/Panel/Content/Path/Stage0/Bottom/Buy"));
            // In the second round the browser still holds the first page's address, so it is not
            // enough that there is one; it has to be new.
            game.Until("the page is open", () => browser.Address.Length > 0 && !pages.Contains(browser.Address));
            pages.Add(browser.Address);
            game.Seconds(1);
            // Closing the window pays nothing and cancels nothing, so both orders are open when
            // the loop ends.
            game.Tap("UISixStagePack/Page/Panel/CloseButton");
            game.Until("the window has closed", static () => !UIManager.Instance.IsWinOpened(WinID.UISixStagePack));
            ComeBack(game);
        }
        browser.OpenAddress(pages[0]);
        Assert.Contains("Thank you", browser.Pay());
        // The first payment has moved the player to the next package, so the second order is for
        // one that is no longer on sale and has to be turned down.
        browser.OpenAddress(pages[1]);
        Assert.Contains("This offer is over", browser.Pay());
        game.Until("the game says so", () => game.Sees("PayResultPanel"));
        game.Seconds(1);
        game.Tap("PayResultPanel/Panel/Content/Confirm");
        game.TakeRewards();
        ComeBack(game);
        game.Seconds(5);
        Assert.False(RewardMgr.Instance.IsDisplayingReward);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.SixStagePack, JumpFormType.None, null));
        // Index 1 and 10 points are the result of exactly one sale; a second delivery would have
        // carried the chain or its points further.
        game.Until("the next package is on sale", static () => SixStagePackMgr.Instance.StagePackData!.curStageIdx, 1);
        game.Check("its points are there", static () => SixStagePackMgr.Instance.StagePackData!.accumulateInfo.Score, 10L);
        game.CheckLog();
    }

    /// <summary>Builds for some countries have the choice on the packs too.</summary>
    [Theory]
    [InlineData(DailyPackage.Id, WinID.DailyPackagePopup)]
    [InlineData(HolidayPackage.Id, WinID.UIHolidayPackage)]
    [InlineData(StagePack.Id, WinID.UIMultiStagePack)]
    [InlineData(SixStagePack.Id, WinID.UISixStagePack)]
    [InlineData(ChoiceOfPacks.Id, WinID.ChooseOnePopup)]
    [InlineData(Membership.Id, WinID.SVIPDetailPopup)]
    public void ThePlayerChoosesBesideThePrice(string offer, WinID window)
    {
        var (game, browser) = Start("TH");
        using var _ = game;
        // Set after the login and before the offer is opened, because the window decides by it
        // whether to show the list. Dispose puts the old value back.
        GameConfig.AppPlatform = "orbellesnoutth";
        game.Server.Change(Global.UserData.Uid, player => OfferRoadTests.Begin(player, offer));
        CoroutineProxy.Start(ActivityCenterMgr.Instance.RequestActivityCenterList(null));
        game.Until("the offer is there", () => GameRun.HasPack(offer));
        game.Seconds(1);
        game.OpenPack(offer);
        game.Until("it opens", () => UIManager.Instance.IsWinShowing(window) && GameStateMgr.Instance.InputEnabled);
        game.Seconds(2.5f);
        // A window may hold several of these lists, so the first active one is taken, and the
        // purchase button is later sought beside this same list.
        var list = UIManager.Instance.GetWinInstance(window)!.Node.GetAllInChildren<PayChannelDropList>().First(static list => list.IsActiveAndEnabled);
        game.Tap(list.Node.Find("Drop")!);
        game.Seconds(1);
        game.SavePicture("pay-beside-" + offer);
        // The third entry. The test relies on the order for this country: the page opened later
        // must have ewallet in its address.
        game.Tap(list.Node.Find("List/Content")!.Children[2]);
        game.Until("the prices are in its money", () => game.Sees("THB "));
        game.Seconds(1);
        game.SavePicture("pay-beside-" + offer + "-chosen");
        game.Tap(list.Node.Parent!.GetInChildren<PurchaseButton>()!.Node);
        game.Until("its page is open", () => browser.Address.Contains("ewallet", StringComparison.Ordinal));
        Assert.Contains("TEST PAYMENT", browser.Read());
    }

    /// <summary>The bank breaks for its goods, whoever brings them, and nothing else holds them up.</summary>
    [Fact]
    public void ABankThatIsPaidOnAPageHoldsNobodyUp()
    {
        // Start cannot set energy, bet and events, so its steps are repeated here: login first,
        // then the browser, then the wait for the goods.
        using var game = GameRun.LoggedIn(energy: 200, bet: 3, country: "ID", equip: static player =>
        {
            player.Record<IslandRecord>().Id = 5;
            Events.Start(player, WheelEvent.Id, 86400, WheelEvent.Everything);
            Events.Start(player, Bank.Id, 86400);
            (player.Record<BankRecord>().Run, player.Record<BankRecord>().Energy) = (2, 120);
        });
        var browser = new Browser();
        Host.Current = browser;
        game.Until("the shop has its goods", static () => PurchaseMgr.Instance.CurService is { } shop && shop.IsExchangeListEnable(), seconds: 20);
        EventCenter.Invoke(EventNames.PayChannelTypeSelected, nameof(PayChannelType.GOPAY));
        game.Until("the entrance is there", () => game.Find("snoutkinBank/Panel/Button") != null);
        game.Seconds(4);
        game.Tap("snoutkinBank/Panel/Button");
        game.Until("the price is there", () => game.TextOf("SnoutkinBankPopup/Panel/Buy").Length > 0);
        game.Seconds(2);
        game.Tap("SnoutkinBankPopup/Panel/Buy");
        game.Until("the page is open", () => browser.Address.Length > 0);
        Assert.Contains("Thank you", browser.Pay());
        game.Until("the game says so", () => game.Sees("PayResultPanel"));
        game.Seconds(1);
        game.Tap("PayResultPanel/Panel/Content/Confirm");
        game.Until("the energy is shown", () => game.Sees("SingleRewardPopup/Panel/Confirm"));
        // Two seconds are allowed, so anything that keeps the input locked for longer after the
        // payment fails the test.
        game.Until("it can be taken", static () => GameStateMgr.Instance.InputEnabled, seconds: 2);
    }

    /// <summary>Whoever opens the shop lets it ask again.</summary>
    [Fact]
    public void AShopThatWasClosedAtTheLoginOpensLater()
    {
        // The fault has to be in place before the login asks for the shop, so the run is created
        // without logging in.
        using var game = new GameRun();
        game.Faults.Refuse("paycenter/get", -1);
        game.LogIn();
        game.Seconds(40);
        Assert.Null(PurchaseMgr.Instance.CurService);
        // Must come before the store is opened, or its new request would be refused as well. The
        // price then proves that the shop was loaded after the login.
        game.Faults.Clear();
        OpenDiamonds(game);
        game.Until("it has prices", () => game.Sees("$1.99"));
    }

    [Fact]
    public void WithoutABrowserNothingHangs()
    {
        var (game, _) = Start("ID", hasBrowser: false);
        using var run = game;
        OpenDiamonds(game);
        Choose(game, "OVO");
        // The second round shows that a failed attempt leaves no order behind that would block the
        // next. The four seconds give the first message time to go.
        for (int i = 0; i < 2; i++)
        {
            BuyFirst(game);
            game.Until("the player is told", () => game.Sees(Language.GetText("PayResultPanel.PayFailedDesc")));
            game.Seconds(4);
        }
        // This channel is confirmed in the store's dialog and needs no page, so it must work
        // although the browser is missing.
        Choose(game, "Googlepay");
        BuyFirst(game);
        game.Until("the other way works", () => game.Sees("UICommonDialogSnout"));
    }

    [Fact]
    public void TheWebShopDeliversIntoTheMessages()
    {
        var (game, browser) = Start("US");
        using var _ = game;
        long before = Diamonds(game);
        CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.ActivityCenter, JumpFormType.None, ActivityName.WebShop));
        game.Until("the shop has its page", () => game.Sees("UIActivityCenterPanel/Panel/Go"));
        game.Seconds(2);
        game.SavePicture("pay-webshop-door");
        game.Tap("UIActivityCenterPanel/Panel/Go");
        game.Until("the shop is open", () => browser.Address.Length > 0);
        Assert.Contains("Web shop", browser.Read());
        // The closing quote belongs to the search: without it, a product such as diamonds10 would
        // match too.
        browser.Press("diamonds1\"");
        Assert.Contains("138", browser.Read());
        Assert.Contains("Thank you", browser.Pay());
        game.Seconds(2);
        // The payment is through, yet the balance has not moved: these goods wait in a message
        // until the player takes them.
        Assert.Equal(before, Diamonds(game));
        UIManager.Open(WinID.MessageCenterPanel);
        game.Until("the delivery is there", () => game.Sees("Your delivery is here"));
        game.Seconds(1);
        game.SavePicture("pay-webshop-delivery");
    }

    /// <summary>The pages say the words of the player's language; what a language lacks is said in English.</summary>
    [Fact]
    public void ThePageSpeaksTheLanguageOfTheGame()
    {
        var (game, browser) = Start("ID");
        using var _ = game;
        string file = Path.Combine(AppContext.BaseDirectory, "BuiltIn", "Localization", "Romanian", "Language", "Checkout.txt");
        // Null means that there was no such file, so the clean-up only deletes; otherwise the
        // former text is written back.
        string? before = File.Exists(file) ? File.ReadAllText(file) : null;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        // Only one entry is translated. The page must therefore show this word in Romanian and its
        // title, which the file lacks, in English.
        File.WriteAllText(file, "Checkout.Pay = Plătește\n");
        try
        {
            Language.CurrentLanguage = SupportedLanguages.Romanian;
            OpenDiamonds(game);
            Choose(game, "GOPAY");
            // Any request tells the servers the language.
            CoroutineProxy.Start(HTTP.Ask("paycenter/get", null, static _ => { }));
            game.Seconds(2);
            BuyFirst(game);
            game.Until("the page is open", () => browser.Address.Length > 0);
            string page = browser.Read();
            Assert.Contains("lang=\"ro\"", page);
            Assert.Contains("Plătește", page);
            Assert.Contains("TEST PAYMENT", page);
        }
        finally
        {
            File.Delete(file);
            if (before != null)
                File.WriteAllText(file, before);
            Language.CurrentLanguage = SupportedLanguages.English;
        }
    }

    /// <summary>Somebody else's delivery is no success of a purchase that was cancelled.</summary>
    [Fact]
    public void ACancelledPaymentNeverCounts()
    {
        var (game, _) = Start("US");
        using var run = game;
        // Counts both outcomes in one number: a failure adds 1 and a success 100. One failure
        // gives 1, a success after it would give 101, and a repeated failure 2.
        int results = 0;
        ProductItemData? product = null;
        CoroutineProxy.Start(PurchaseMgr.Instance.GetProductItemByProductId("diamonds1", found => product = found));
        game.Until("it is sold", () => product != null);
        CoroutineProxy.Start(PurchaseMgr.Instance.MakePurchase(product!, 1, null, isSucc => results += isSucc ? 100 : 1));
        game.Until("the store asks", () => game.Sees("UICommonDialogSnout"));
        game.Seconds(1);
        game.Tap("UICommonDialogSnout/Panel/Content/Cancel");
        game.Until("it is over", () => results, 1);
        // Reports a successful delivery after the purchase has ended. The callback must not run
        // again, so the number stays at 1.
        EventCenter.Invoke(EventNames.BroadcastPurchaseDelivery, true);
        Assert.Equal(1, results);
    }
}
