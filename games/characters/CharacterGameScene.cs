namespace Whale.Characters;

/// <summary>
/// A game with figures to choose from. It has the purse, the best score, the child's choice of sounds, and pages for all of them, which
/// stand among the others.
/// </summary>
public abstract class CharacterGameScene : GameScene
{
    /// <summary>The <see cref="GameScene.MuteSetting"/> of those games whose switch for sounds silences the music too.</summary>
    protected const string MutePreference = "MutePreference";

    /// <summary>Those that can be bought, if there are any.</summary>
    protected virtual IReadOnlyList<Character> Characters => [];

    protected override void BuildWhole()
    {
        Add<CoinManager>();
        Add<ScoreManager>();
        Add<SoundManager>();
        Add(new CharacterManager { characters = Characters });
        base.BuildWhole();
    }

    /// <summary>Shows what is in the purse.</summary>
    protected static Label CoinCounter() => Counter(Art.Icon("coin"), "0").With(new LiveNumber(() => CoinManager.Instance!.Coins));

    /// <summary>Shows the points of the run.</summary>
    protected static Label ScoreCounter() => Counter(Art.Icon("star"), "0").With(new LiveNumber(() => ScoreManager.Instance!.Score));

    /// <summary>Shows the best score ever, which grows with the points of the run that beats it.</summary>
    protected static Label BestCounter() => Counter(Art.Icon("trophy"), "0").With(new LiveNumber(() => ScoreManager.Instance!.HighScore));

    /// <summary>The first page of the game. It leaves the best score and the purse above it free.</summary>
    protected static Node StartPage(string title, params ReadOnlySpan<Entity> items)
    {
        var page = Panel(title, items);
        page.GetInChildren<Layout>()!.At(0, -Theme.Margin);
        return page;
    }

    /// <summary>Shows at the end of a run how many points it had, and whether that is a new best.</summary>
    /// <param name="buttons">Side by side below it.</param>
    protected static Node ScorePage(string title, params ReadOnlySpan<Entity> buttons)
    {
        var result = new ScoreResult { prize = Picture(Art.Icon("star"), 110), score = Number("0"), best = Text("") };
        return Popup(title, Row(result.prize, result.score), result.best, Row(buttons)).With(result);
    }

    /// <summary>Here the child looks at the figures, buys them and picks one to play with.</summary>
    /// <param name="back">Where it leads then: to the page before, if nothing is said.</param>
    protected static Node CharacterPage(Action? back = null)
    {
        Node page = null!;
        var close = back ?? (() => page.Close());
        var scroller = new CharacterScroller { Close = close };
        page = Layer(
            Banner("选一个伙伴", Theme.White).At(Anchor.Top),
            scroller.previousButton = Button(Signs.Left).WithKey(Key.Left).At(Anchor.Left),
            scroller.nextButton = Button(Signs.Right).WithKey(Key.Right).At(Anchor.Right),
            Row(
                Button(Signs.Undo, click: close),
                scroller.selectButton = Button(Signs.Check, "就选它", Theme.Green),
                scroller.unlockButton = Button(Art.Icon("coin"), "0", Theme.Amber),
                scroller.lockButton = Button(Art.Icon("locked"), "0", Theme.Grey)).At(Anchor.Bottom));
        page.Get<Box>()!.BlocksPointer = true;
        page.Add(scroller);
        return page.Named("Characters").With(new PausesTrainingTime());
    }

    /// <summary>Here the child switches music and sounds on and off.</summary>
    protected static Node SoundPage()
    {
        Node page = null!;
        var switches = new SoundSwitches { musicToggle = Toggle("音乐"), soundToggle = Toggle("声音") };
        page = Popup("声音", Column(switches.musicToggle, switches.soundToggle), Button(Signs.Check, "好了", click: () => page.Close()));
        page.Add(switches);
        return page;
    }

    /// <summary>Here a gift jumps open as soon as the page does. Open it when <see cref="DailyRewardController.CanRewardNow"/>.</summary>
    protected static Node RewardPage()
    {
        Node page = null!;
        var gift = new RewardUIController();
        page = Popup("",
            gift.congratsText = Title("太棒了！"),
            Drawing(gift.sunburst = new Sunburst(), 640, 520),
            gift.closeButton = Button(Signs.Check, "收下", click: () => page.Close()));
        gift.sunburst.Put(gift.animatedGiftBox = Picture(Art.Icon("wrapped-gift"), 300));
        gift.sunburst.Put(gift.reward = Column(Picture(Art.Icon("coin"), 200), gift.rewardText = Number("0")));
        page.Add(gift);
        return page.Named("Gift");
    }
}
