namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Football with discs that the player flicks, on a field that fills the screen.</summary>
public sealed class FlickSoccerScene : GameScene
{
    /// <summary>Position of the right-hand team's name and score. For the left-hand team, the position is mirrored.</summary>
    static readonly Vector2 TeamPosition = new(390, 430);

    /// <summary>Position of the right-hand team's formation button. For the left-hand team, the position is mirrored.</summary>
    static readonly Vector2 ButtonPosition = new(862, 246);

    /// <summary>Shown until the teams of a match are known.</summary>
    static Art PlaceholderFlag => Props.Flags[0];

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Stadium;

    protected override void Build()
    {
        Add<Camera>();
        var game = Root.AddChild("Screens").Add<zmzqUnifiedSceneManager>();
        var formationChoice = game.Node.Add(new zmzqPauseManager { game = game });
        game.menuPanel = MenuPage(game);
        game.configPanel = ConfigPage(game);
        game.leaguesPanel = LeaguesPage(game);
        game.tournamentPanel = TournamentPage(game);
        game.gamePanel = GamePage(game, formationChoice);
        Pages(
            game.menuPanel, game.configPanel, game.leaguesPanel, game.tournamentPanel, game.gamePanel,
            PausePage(game), FormationsPage(formationChoice), SummaryPage(game));
    }

    static Node MenuPage(zmzqUnifiedSceneManager game)
    {
        var menu = new zmzqMenuController
        {
            game = game,
            modeButtons =
            [
                PictureButton(Art.Emoji("robot"), "打电脑"),
                PictureButton(Art.Emoji("people-hugging"), "两个人"),
                PictureButton(Art.Emoji("high-voltage"), "快速赛"),
                PictureButton(Props.Goal, "点球"),
                PictureButton(Props.Trophy, "杯赛"),
            ],
        };
        return Panel("弹弹足球",
            Row(Drawing(new FlickDemo(), 916, 296), menu.playButton = Button(Icons.Play, "开始")),
            Row([.. menu.modeButtons]),
            Row(
                Picture(Props.Trophy, 64), menu.playerWins = Text("0"),
                Picture(Art.Emoji("coin"), 64), menu.playerMoney = Text("0"))).With(menu).Named("Menu");
    }

    static Node ConfigPage(zmzqUnifiedSceneManager game)
    {
        var config = new zmzqConfigController { game = game, p1 = Selector("玩家1", 0), p2 = Selector("玩家2", 1) };
        return Panel("",
            Row(config.p1, config.p2),
            Row(
                config.timeButton = Button(Art.Emoji("stopwatch"), "3分钟", Theme.Blue),
                config.fieldButton = Button(Props.Fields[0], "草地", Theme.Blue),
                config.startButton = Button(Icons.Play, "开始"))).With(config).Named("Config");
    }

    static TeamSelector Selector(string name, int side)
    {
        var selector = new TeamSelector { side = side };
        var column = Column(
            selector.caption = Text(name),
            Row(
                selector.teamPrevious = Button(Icons.Left),
                selector.flag = Picture(Props.Flags[side], 170),
                selector.teamNext = Button(Icons.Right)),
            Grid(2,
                Picture(Art.Emoji("flexed-biceps"), 56), selector.powerBar = Bar(Theme.Coral, 400),
                Picture(Art.Emoji("hourglass-not-done"), 56), selector.timeBar = Bar(Theme.Blue, 400),
                Picture(Art.Emoji("bullseye"), 56), selector.aimBar = Bar(Theme.Green, 400)),
            Row(
                selector.formationPrevious = Button(Icons.Left),
                selector.formationPicture = Picture(Props.Formations[side][0], 170),
                selector.formationNext = Button(Icons.Right)));
        return column.Add(selector);
    }

    static Node LeaguesPage(zmzqUnifiedSceneManager game)
    {
        var leagues = new zmzqLeagueController
        {
            game = game,
            leagueButtons = [.. zmzqLeagueManager.All.Select(league => PictureButton(Art.Emoji(league.Animal)).Sized(250, 220))],
        };
        var cards = leagues.leagueButtons.Zip(zmzqLeagueManager.All, (button, league) => Row(button, Description(league)));
        return Panel("选择联赛", Grid(3, [.. cards])).With(leagues).Named("Leagues");

        static Label Description(League league) => Note($"时长: {league.Duration} 秒\n报名费: {league.Entryfee}\n奖金: {league.Prize}");
    }

    static Node TournamentPage(zmzqUnifiedSceneManager game)
    {
        var tournament = new zmzqTournamentManager { game = game, bracket = new Bracket() };
        return Panel("杯赛",
            Drawing(tournament.bracket, Bracket.Width, Bracket.Height),
            Row(
                tournament.btnExit = Button(Icons.Left, "退出", Theme.Blue).WithConfirmation(() => tournament.torunamentLevel > 0),
                tournament.btnStart = Button(Icons.Play, "开始"))).With(tournament).Named("Tournament");
    }

    static Node GamePage(zmzqUnifiedSceneManager game, zmzqPauseManager formationChoice)
    {
        var board = new Scoreboard
        {
            clock = RoundClock(format: FormatTime).At(Anchor.Top),
            flags = [Picture(PlaceholderFlag, 84), Picture(PlaceholderFlag, 84)],
            names = [Banner("玩家1", Theme.White), Banner("玩家2", Theme.White)],
            goalLabels = [Banner("0"), Banner("0")],
            bars = [Bar(Theme.Coral, 170), Bar(Theme.Blue, 170)],
            formationButtons = [Button(Props.Formations[0][0]), Button(Props.Formations[1][0])],
            penaltyLights = [PenaltyLights(), PenaltyLights()],
        };
        var firstTeamsLights = Row([.. board.penaltyLights[0]]);
        var secondTeamsLights = Row([.. board.penaltyLights[1]]);
        board.penaltyLightsRow = Row(firstTeamsLights, Picture(Props.Goal, 90), secondTeamsLights).At(0, 310);
        foreach (var name in board.names) name.FontSize = 50;
        formationChoice.formationButtons = board.formationButtons;
        return Layer(
            board.clock, board.penaltyLightsRow, PartsOfTeam(0), PartsOfTeam(1),
            RestartButton(game.Play).WithKey(Key.R).At(Anchor.BottomLeft),
            Button(Icons.Pause, click: game.Pause).WithKey(Key.P).At(Anchor.BottomRight)).With(board).Named("Game");

        // The two sides are mirror images.
        Node PartsOfTeam(int side)
        {
            var isLeft = side == 0;
            var direction = isLeft ? -1 : 1;
            var flag = board.flags[side];
            var name = board.names[side];
            var goals = board.goalLabels[side];
            var score = isLeft ? Row(flag, name, goals) : Row(goals, name, flag);
            return Layer(
                score.At(direction * TeamPosition.X, TeamPosition.Y),
                Column(board.formationButtons[side], board.bars[side]).At(direction * ButtonPosition.X, ButtonPosition.Y));
        }

        static Picture[] PenaltyLights() => [.. Enumerable.Range(0, 5).Select(_ => Picture(Props.NoKick, 70))];

        static string FormatTime(float secondsLeft) => MathF.Ceiling(secondsLeft).ToClock().Replace(":", " : ");
    }

    static Node PausePage(zmzqUnifiedSceneManager game) => game.PausePanel = Popup("休息一下",
        Button(Icons.Play, "继续", Theme.Green, click: game.Resume).WithKey(Key.P),
        Row(
            Button(Icons.Again, "重新开始", Theme.Blue, click: game.Play),
            Button(Icons.Left, "回到菜单", Theme.Blue, click: () => game.menuPanel.Open())));

    static Node FormationsPage(zmzqPauseManager formationChoice)
    {
        // When the page opens, the pictures are replaced by those of the team that chooses.
        Button[] tiles = [.. Props.Formations[0].Select(formation => PictureButton(formation))];
        formationChoice.availableFormationButtons = tiles;
        return formationChoice.formationPlane = Popup("下一球，队员怎么站？",
            formationChoice.playerText = Text(""),
            Row([.. tiles])).With(new PausesGame());
    }

    static Node SummaryPage(zmzqUnifiedSceneManager game)
    {
        var summary = game.Node.Add(new zmzqGameSummaryManager
        {
            game = game,
            flags = [Picture(PlaceholderFlag, 90), Picture(PlaceholderFlag, 90)],
            goals = [Title("0"), Title("0")],
            shots = [Text("0"), Text("0")],
            passes = [Text("0"), Text("0")],
            shotsOnGoal = [Text("0"), Text("0")],
        });
        game.summary = summary;
        return summary.gameStatusPlane = Popup("",
            summary.statusText = Title("你赢了！"),
            Row(
                summary.statusPicture = Picture(Props.Trophy, 330),
                Grid(3,
                    summary.flags[0], Row(), summary.flags[1], // Row() is an empty cell.
                    summary.goals[0], Text("进球"), summary.goals[1],
                    summary.shots[0], Text("射门"), summary.shots[1],
                    summary.shotsOnGoal[0], Text("射正"), summary.shotsOnGoal[1],
                    summary.passes[0], Text("传球"), summary.passes[1])),
            // The enter key is for two of these buttons, but only one of the two is visible.
            Row(
                summary.againButton = Button(Icons.Again, "再来一场", click: game.Play).With(new ClicksOnEnter()),
                summary.menuButton = Button(Icons.Left, "回到菜单", Theme.Blue, click: () => game.menuPanel.Open()),
                summary.continueTournamentBtn = Button(Icons.Play, "继续", click: () => game.tournamentPanel.Open())
                    .With(new ClicksOnEnter())));
    }
}
