namespace Whale.Characters;

/// <summary>Base class for games with a choice of characters, coins, a best score and sound settings.</summary>
public abstract class CharacterGameScene : GameScene
{
    /// <summary>Key for <see cref="GameScene.MuteSettingKey"/>. All games that use it are muted together.</summary>
    protected const string SharedMuteKey = "MutePreference";

    /// <summary>Characters to choose from. Empty by default.</summary>
    protected virtual IReadOnlyList<Character> Characters => [];

    /// <summary>Coins of a child who has neither collected nor spent any yet. 0 by default.</summary>
    protected virtual int InitialCoins => 0;

    /// <summary>Whether the child can disable the music alone, on a <see cref="SoundPage"/>. True by default.</summary>
    protected virtual bool HasMusicSwitch => true;

    protected override void BuildWithSharedObjects()
    {
        // These come first, because the rest of the scene uses them.
        Add(new CoinManager { initialCoins = InitialCoins });
        Add<ScoreManager>();
        Add(new SoundManager { HasMusicSwitch = HasMusicSwitch });
        Add(new CharacterManager { characters = Characters });
        base.BuildWithSharedObjects();
    }

    /// <summary>Shows the child's coins.</summary>
    protected static Label CoinCounter() => Counter(Art.Emoji("coin"), "0").With(new LiveNumber(() => CoinManager.Instance!.Coins));

    /// <summary>Shows the points of the current run.</summary>
    protected static Label ScoreCounter() => Counter(Art.Emoji("star"), "0").With(new LiveNumber(() => ScoreManager.Instance!.Score));

    /// <summary>Shows the best score. Once the current run has beaten it, the number grows with the points.</summary>
    protected static Label BestCounter() => Counter(Art.Emoji("trophy"), "0").With(new LiveNumber(() => ScoreManager.Instance!.HighScore));

    /// <summary>Creates the first page of the game. It leaves room at the top for the best score and the coins.</summary>
    protected static Node StartPage(string title, params ReadOnlySpan<Entity> items)
    {
        var page = Panel(title, items);
        var content = page.GetInChildren<Layout>()!;
        content.At(0, -Theme.Margin);
        return page;
    }

    /// <summary>Creates the page that shows the points of a finished run, and whether they are a new record.</summary>
    /// <param name="buttons">Buttons in a row below the points.</param>
    protected static Node ScorePage(string title, params ReadOnlySpan<Entity> buttons) => ScorePage(title, [], buttons);

    /// <summary>Creates the page that shows the points of a finished run, with other results beside them.</summary>
    /// <param name="counters">The other results, such as the speed.</param>
    /// <param name="buttons">Buttons in a row below the points.</param>
    protected static Node ScorePage(string title, ReadOnlySpan<Entity> counters, ReadOnlySpan<Entity> buttons)
    {
        var result = new ScoreResult
        {
            prize = Picture(Art.Emoji("star"), height: 110),
            score = NumberLabel("0"),
            best = Text(""),
        };
        var results = Row([result.prize, result.score, .. counters]);
        return Popup(title, results, result.best, Row(buttons)).With(result);
    }

    /// <summary>Creates the page on which the child looks at the characters, buys them and picks one.</summary>
    /// <param name="back">Called when the child leaves the page. By default, the previous page opens.</param>
    /// <param name="isCircle">Whether the characters stand in a circle, not in a row.</param>
    protected static Node CharacterPage(Action? back = null, bool isCircle = false)
    {
        Node page = null!; // set before the child can press a button that closes it
        var close = back ?? (() => page.Close());
        var scroller = new CharacterScroller { Close = close, IsCircle = isCircle };
        page = Layer(
            Title("选一个伙伴").At(Anchor.Top), // short enough for counters with six digits on both sides
            scroller.previousButton = Button(Icons.Left).WithKey(Key.Left).At(Anchor.Left),
            scroller.nextButton = Button(Icons.Right).WithKey(Key.Right).At(Anchor.Right),
            Row(
                Button(Icons.Undo, click: close),
                // Only one of these three is visible at a time. The last one shows the price if the child has too few coins.
                scroller.selectButton = Button(Icons.Check, "就选它", Theme.Green),
                scroller.unlockButton = Button(Art.Emoji("coin"), "0", Theme.Amber),
                scroller.lockButton = Button(Art.Emoji("locked"), "0", Theme.Grey)).At(Anchor.Bottom));
        page.Get<Box>()!.IsModal = true; // A modal page gets all touches, so the child can drag the row of characters anywhere.
        page.Add(scroller);
        return page.Named("Characters");
    }

    /// <summary>Creates the page on which the child switches music and sounds on and off.</summary>
    protected static Node SoundPage()
    {
        Node page = null!; // set before the child can press the button that closes it
        var switches = new SoundSwitches { musicToggle = Toggle("音乐"), soundToggle = Toggle("声音") };
        page = Popup("声音",
            Column(switches.musicToggle, switches.soundToggle),
            Button(Icons.Check, "好了", click: () => page.Close()));
        page.Add(switches);
        return page;
    }

    /// <summary>
    /// Creates the page that gives the child coins. Before opening the page, check that <see cref="DailyRewardController.CanRewardNow"/> is
    /// true.
    /// </summary>
    protected static Node RewardPage()
    {
        Node page = null!; // set before the child can press the button that closes it
        var gift = new RewardUIController { sunburst = new Sunburst() };
        page = Popup("",
            gift.congratsText = Title("太棒了！"),
            Drawing(gift.sunburst, width: 640, height: 520),
            gift.closeButton = Button(Icons.Check, "收下", click: () => page.Close()));

        // The gift box and the coins have the same position. Only one of them is visible at a time.
        gift.animatedGiftBox = Picture(Art.Emoji("wrapped-gift"), height: 300);
        gift.reward = Column(Picture(Art.Emoji("coin"), height: 200), gift.rewardText = NumberLabel("0"));
        gift.sunburst.AddElement(gift.animatedGiftBox);
        gift.sunburst.AddElement(gift.reward);
        page.Add(gift);
        return page.Named("Gift");
    }
}
