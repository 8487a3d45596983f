using Whale.SportsBoard.FlickSoccer;

namespace Whale.Tests.Games;

public class FlickSoccerTests
{
    /// <summary>Seconds until all discs have taken their positions at the start of a match.</summary>
    const float SecondsToKickOff = 1.5f;

    /// <summary>Seconds from a goal to the next turn.</summary>
    const float CelebrationSeconds = 3;

    /// <summary>Seconds until the result page has opened at the end of a match.</summary>
    const float SecondsToResult = 2;

    // The buttons for the kinds of match.
    const string AgainstComputer = "打电脑";
    const string TwoPlayers = "两个人";
    const string PenaltyShootout = "点球";
    const string QuickMatch = "快速赛";
    const string Cup = "杯赛";

    readonly Play play = Play.Open(new FlickSoccerScene());
    readonly Dice dice = new(2);
    readonly FlickSoccerPlayer player;

    public FlickSoccerTests() => player = new(play, dice);

    Button[] Leagues => play.Get<zmzqLeagueController>().leagueButtons;
    zmzqGlobalGameManager Match => play.Get<zmzqGlobalGameManager>();
    zmzqPlayerAI FirstTeam => Match.teams[0];
    zmzqPlayerAI SecondTeam => Match.teams[1];

    /// <summary>Contains the current match, or nothing if the child has left the match.</summary>
    List<zmzqGlobalGameManager> Matches => play.World.FindAll<zmzqGlobalGameManager>(includeHidden: true);

    /// <param name="minLead">
    /// Smallest acceptable lead of the child over all matches. In quick matches, the child is only a little better than the computer, so bad
    /// luck may put them some goals behind.
    /// </param>
    [Theory]
    [InlineData(AgainstComputer, 1)]
    [InlineData(PenaltyShootout, 1)]
    [InlineData(QuickMatch, -25)]
    public void A_child_who_shoots_from_behind_the_ball_keeps_up_with_the_computer_and_blind_flicks_lose(string mode, int minLead)
    {
        play.Tap(mode).Tap("开始");
        if (mode == AgainstComputer) play.Tap(Leagues[0]).Wait(1.6f); // The match begins 1.5 s after the choice of a league.

        var leadOfChild = LeadAfterAllMatches(player.Shoot);
        var leadOfBlindPlayer = LeadAfterAllMatches(player.ShootBlindly);
        Assert.InRange(leadOfChild, minLead, 200);
        Assert.InRange(leadOfBlindPlayer, -400, -20);
    }

    /// <summary>Plays 50 matches, and returns the child's goals minus the computer's.</summary>
    int LeadAfterAllMatches(Action<SimulatedChild, Node> shoot) => Enumerable.Range(1, 50).Sum(_ => PlayMatch(shoot));

    /// <summary>Plays a match and returns the child's goals minus the computer's. Also opens the next match.</summary>
    int PlayMatch(Action<SimulatedChild, Node> shoot)
    {
        var child = new SimulatedChild(play, dice.Range(1, 1000));
        var finger = play.World.SceneRoot.AddChild("Finger");
        finger.AddPicture(Art.Icon("plain-circle"), 1); // The child aims at any point of this picture, and so not exactly.
        child.Play(200, ShootInTurn, until: () => Match.gameIsFinished);
        finger.Destroy();

        var lead = FirstTeam.goals - SecondTeam.goals;
        play.Wait(SecondsToResult).Tap("再来一场");
        return lead;

        void ShootInTurn()
        {
            if (Match.MayShoot(FirstTeam)) shoot(child, finger);
        }
    }

    [Fact]
    public void A_child_who_copies_the_guide_hand_soon_scores()
    {
        play.Tap("开始").Wait(SecondsToKickOff);
        for (var flick = 1; flick <= 3; flick++) CopyGuideHand();
        play.Wait(3); // until the ball has reached the goal
        Assert.InRange(FirstTeam.goals, 1, 3);
    }

    /// <summary>Watches the guide hand drag a disc, and then drags the disc to the same position.</summary>
    void CopyGuideHand()
    {
        play.Until(() => play.World.Find<GuideHand>() is { IsPressing: true });
        var hand = play.Get<GuideHand>();
        var disc = hand.Target;
        var goal = Vector2.Zero;
        play.Until(() => !hand || !hand.IsPressing, act: () =>
        {
            if (hand) goal = play.World.Viewport.ScreenPositionOf(hand.Node);
            play.Frames(1);
        });
        // While the ball still rolls slowly, the flick of another disc may become the better one. Then a new hand demonstrates that flick.
        if (hand) play.Down(disc).MoveTo(goal).Up();
        else CopyGuideHand();
    }

    [Fact]
    public void The_clock_begins_with_the_full_time_and_the_match_ends_at_zero()
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(0.5f);
        Assert.Contains("03 : 00", play.Texts);
        play.Until(() => play.Texts.Contains("00 : 00"));
        Assert.True(Match.gameIsFinished);
    }

    [Fact]
    public void A_turn_ends_with_a_flick_or_its_time()
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        PullGoalkeeper(SecondTeam, length: 5); // It isn't this team's turn.
        PullGoalkeeper(FirstTeam, length: 0.6f); // This is too short for a flick.
        Assert.True(Match.MayShoot(FirstTeam));

        PullGoalkeeper(FirstTeam, length: 5);
        Assert.False(Match.MayShoot(FirstTeam));
        Assert.False(Match.MayShoot(SecondTeam));
        play.Wait(3.6f); // The next turn begins 3.5 s after a flick.
        Assert.True(Match.MayShoot(SecondTeam));

        play.Wait(SecondTeam.shootTime + 0.1f);
        Assert.True(Match.MayShoot(FirstTeam));
    }

    /// <summary>Drags the goalkeeper upwards by this length and releases it.</summary>
    void PullGoalkeeper(zmzqPlayerAI team, float length)
    {
        var goalkeeper = team.playerTeam[0].Node.Position2D;
        var finger = goalkeeper + new Vector2(0, length);
        play.Down(OnScreen(goalkeeper));
        play.MoveTo(OnScreen(finger));
        play.Up();
    }

    Vector2 OnScreen(Vector2 position) => play.World.Viewport.WorldToScreen(new(position, 0));

    /// <param name="grabbedDisc">Index of the disc under the finger.</param>
    /// <param name="fingerOffset">Distance from this disc to the finger, in radii of the disc. The ring begins at 1.</param>
    [Theory]
    [InlineData(1, 1.2f)] // the disc's ring
    [InlineData(1, -0.85f)] // the edge of the disc, which the ring of its neighbour reaches
    [InlineData(2, 0.85f)] // the same, on the neighbour
    public void A_child_can_pull_a_disc_at_its_edge_and_at_its_ring(int grabbedDisc, float fingerOffset)
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        var discs = FirstTeam.playerTeam;
        // The first of these two discs is on the right, and the second touches it from the left.
        const float distance = zmzqplayerController.Radius * 2.02f;
        discs[1].Node.Position2D = new(-4, 4);
        discs[2].Node.Position2D = new(-4 - distance, 4);
        play.Frames(2);

        var finger = discs[grabbedDisc].Node.Position2D + new Vector2(fingerOffset * zmzqplayerController.Radius, 0);
        play.Down(OnScreen(finger));
        play.MoveTo(OnScreen(finger - new Vector2(0, 3))); // There is no disc above these two.
        play.Up();
        var flickedDisc = discs.MaxBy(disc => disc.Node.Get<Body2D>()!.Velocity.Length());
        Assert.Equal(discs[grabbedDisc], flickedDisc);
        Assert.False(Match.MayShoot(FirstTeam));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.85f)] // the edge of the disc
    [InlineData(1.2f)] // its ring
    public void A_tap_on_a_disc_doesnt_flick_it(float fingerOffset)
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        var disc = FirstTeam.playerTeam[1].Node.Position2D;
        var finger = disc + new Vector2(fingerOffset * zmzqplayerController.Radius, 0);
        play.Tap(OnScreen(finger));
        Assert.True(Match.MayShoot(FirstTeam));
    }

    [Fact]
    public void The_other_team_kicks_off_after_a_goal()
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        RollIntoGoal(direction: -1);
        Assert.Equal(0, FirstTeam.goals);
        Assert.Equal(1, SecondTeam.goals);
        play.Wait(CelebrationSeconds);
        Assert.True(Match.MayShoot(FirstTeam));

        // The first team would also have the turn if nothing had changed. After its own goal, the second team has to get it.
        RollIntoGoal(direction: 1);
        play.Wait(CelebrationSeconds);
        Assert.True(Match.MayShoot(SecondTeam));
    }

    [Fact]
    public void Eleven_goals_win()
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        for (var goals = 1; goals <= 11; goals++)
        {
            Assert.False(Match.gameIsFinished);
            RollIntoGoal(direction: 1);
            Assert.Equal(goals, FirstTeam.goals);
            play.Wait(CelebrationSeconds);
        }
        play.Wait(SecondsToResult);
        Assert.Contains("玩家1赢了！", play.Texts);
        Assert.Equal(0, play.World.Settings.GetInt("PlayerWins")); // Only wins against the computer count.
    }

    /// <summary>Rolls the ball into the goal at the right end (1) or at the left end (-1) of the field.</summary>
    void RollIntoGoal(int direction)
    {
        var ball = Match.ball.Node;
        const float aboveGoalkeeperY = 2;
        ball.Position2D = new(direction * 15.5f, aboveGoalkeeperY);
        ball.Get<Body2D>()!.Velocity = new(direction * 20, 0);
        play.Wait(0.3f);
    }

    [Fact]
    public void A_paused_match_is_silent()
    {
        var sound = play.World.Sound;
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        play.Tap(Key.P).Wait(0.5f);
        Assert.Equal(0, sound.Volume);
        play.Tap(Key.P).Wait(0.5f);
        Assert.Equal(1, sound.Volume);
    }

    [Fact]
    public void The_R_key_restarts_the_match_after_a_confirmation()
    {
        play.Tap(TwoPlayers).Tap("开始").Wait(SecondsToKickOff);
        RollIntoGoal(direction: 1);
        play.Tap(Key.R).Wait(0.5f); // only asks for the confirmation
        Assert.Equal(1, FirstTeam.goals);
        play.Tap(Key.R).Wait(0.5f);
        Assert.Equal(0, FirstTeam.goals);
    }

    /// <param name="results">The results of the matches: W if the child wins, and L if the computer does.</param>
    /// <param name="lastButton">Button with which the child leaves the cup. After the second match, its text is English.</param>
    [Theory]
    [InlineData("WWW", "完成", 5000)]
    [InlineData("WL", "Exit", 0)]
    [InlineData("L", "退出", 0)]
    public void A_cup_is_won_in_three_matches_and_ends_with_the_first_defeat(string results, string lastButton, int expectedMoney)
    {
        play.Tap(Cup).Tap("开始");
        foreach (var result in results)
        {
            var nextMatchButton = play.Texts.First(text => text is "开始" or "继续" or "Continue");
            play.Tap(nextMatchButton).Wait(1.6f);
            var goalSide = result == 'W' ? 1 : -1;
            play.Until(() => Match.gameIsFinished, act: () =>
            {
                RollIntoGoal(goalSide);
                play.Wait(CelebrationSeconds + 0.1f);
            });
            play.Wait(SecondsToResult).Tap("继续").Wait(0.5f);
        }
        play.Tap(lastButton).Wait(0.5f);
        Assert.Equal(expectedMoney, play.World.Settings.GetInt("PlayerMoney"));
        Assert.False(play.World.Settings.Has("TournamentTeams0")); // A finished cup is no longer saved.
    }

    [Fact]
    public void A_draw_ends_the_cup()
    {
        play.Tap(Cup).Tap("开始");
        play.Tap("开始").Wait(1.6f); // begins the first match
        // The ball stays in the middle of the field until the time is up, so nobody scores.
        play.Until(() => Match.gameIsFinished, act: () =>
        {
            Match.ball.Node.Position2D = default;
            play.Wait(0.2f);
        });
        play.Wait(SecondsToResult);
        Assert.Contains("平局，真精彩！", play.Texts);

        play.Tap("继续").Wait(0.5f);
        play.Tap("退出").Wait(0.5f);
        Assert.False(play.World.Settings.Has("TournamentTeams0"));
    }

    [Fact]
    public void A_cup_with_a_won_match_ends_only_after_a_confirmation()
    {
        play.World.Settings.Set("TorunamentLevel", 1); // one match played
        play.World.Settings.Set("TorunamentMatchResult", 1); // and won
        play.Tap(Cup).Wait(0.7f);
        play.Tap("退出").Wait(0.7f); // only asks for the confirmation
        Assert.Equal(1, play.World.Settings.GetInt("TorunamentLevel"));
        play.Tap("退出").Wait(0.7f);
        Assert.False(play.World.Settings.Has("TorunamentLevel"));
    }

    [Fact]
    public void Only_an_author_wins_the_cup_without_playing()
    {
        play.Tap(Cup).Tap("开始");
        var cup = play.Get<zmzqTournamentManager>();
        play.Tap(Key.W);
        Assert.Equal(0, cup.torunamentLevel);

        AuthorTools.AddTo(play.World);
        play.Tap(Key.W).Tap(Key.W).Tap(Key.W);
        Assert.Contains("完成", play.Texts);
    }

    [Fact]
    public void A_tap_on_the_first_page_leads_into_a_match()
    {
        play.Tap("开始").Wait(SecondsToKickOff);
        Assert.True(Match.MayShoot(FirstTeam));
    }

    [Theory]
    [InlineData(99)]
    [InlineData(-7)]
    public void Damaged_settings_fall_back_to_their_defaults(int invalidNumber)
    {
        // "TorunamentLevel" is misspelled in the game, too.
        string[] settings =
        [
            "TorunamentLevel", "LeagueID", "PlayerFlag", "Player2Flag", "PlayerFormation", "GameTime", "GameField", "TournamentTeams0",
        ];
        foreach (var setting in settings) play.World.Settings.Set(setting, invalidNumber);

        foreach (var mode in new[] { AgainstComputer, TwoPlayers, Cup })
        {
            play.Tap(mode).Tap("开始");
            if (mode == AgainstComputer) play.Tap(Leagues[0]).Wait(1);
            if (mode == Cup) play.Tap("开始");
            play.Wait(2);
            Assert.True(Match.MayShoot(FirstTeam));
            play.Tap(Key.P).Wait(0.5f); // pauses the match
            play.Tap("回到菜单").Wait(0.5f);
        }
    }

    [Fact]
    public void The_players_find_their_last_teams_when_they_open_the_game_again()
    {
        play.Tap(TwoPlayers);
        foreach (var selector in play.World.FindAll<TeamSelector>()) play.Tap(selector.teamNext);
        play.Tap("3分钟").Tap("开始"); // Each tap on the duration chooses the next one, here 5分钟.
        Assert.Equal([1, 2], Match.teams.Select(team => team.playerFlag));

        var nextDay = Play.Open(new FlickSoccerScene(), play.World.Settings);
        nextDay.Tap(TwoPlayers);
        Assert.Contains("5分钟", nextDay.Texts);
        nextDay.Tap("开始");
        Assert.Equal([1, 2], nextDay.Get<zmzqGlobalGameManager>().teams.Select(team => team.playerFlag));
    }

    [Fact]
    public void Going_back_after_the_choice_of_a_league_cancels_its_match()
    {
        play.Tap(AgainstComputer).Tap("开始");
        play.Tap(Leagues[1]).Wait(0.5f);
        play.Tap(Key.Escape).Wait(2); // The match would have begun by now.
        Assert.Contains("选择你的球队", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap(QuickMatch).Tap("开始").Wait(0.5f); // as long as SecondRoundTests wait after starting the second match
        var finger = play.World.SceneRoot.AddChild("Finger");
        return new(play, ShootInTurn, Score: () => Matches.Sum(match => match.teams[0].goals))
        {
            IsOver = () => Matches.TrueForAll(match => match.gameIsFinished),
            Seconds = 300,
        };

        void ShootInTurn(SimulatedChild child)
        {
            if (Match.MayShoot(FirstTeam)) player.Shoot(child, finger);
        }
    }
}
