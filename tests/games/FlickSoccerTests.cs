using Whale.SportsBoard.FlickSoccer;

namespace Whale.Tests.Games;

public class FlickSoccerTests
{
    readonly Play play = Play.Open(new FlickSoccerScene());
    readonly Dice dice = new(2);

    Button[] Leagues => play.Get<zmzqLeagueController>().leagueButtons;
    zmzqGlobalGameManager Match => play.Get<zmzqGlobalGameManager>();
    zmzqPlayerAI First => Match.teams[0];
    zmzqPlayerAI Second => Match.teams[1];

    /// <summary>Contains the current match, or nothing if the child has left the match.</summary>
    List<zmzqGlobalGameManager> Matches => play.World.FindAll<zmzqGlobalGameManager>(hidden: true);

    internal GameTrial GameTrial
    {
        get
        {
            // SecondRoundTests also waits this long after the kick-off. Otherwise, the first kick would make the scores differ.
            play.Tap("快速赛").Tap("开始").Wait(0.5f);
            var finger = play.World.SceneRoot.AddChild("Finger");
            return new(play, child => { if (Match.MayShoot(First)) Shoot(child, finger); }, () => Matches.Sum(match => match.teams[0].goals))
            {
                IsOver = () => Matches.TrueForAll(match => match.gameIsFinished),
                Seconds = 300,
            };
        }
    }

    [Theory]
    [InlineData("打电脑")]
    [InlineData("点球")]
    [InlineData("快速赛")]
    public void A_child_who_shoots_from_behind_the_ball_beats_the_computer_and_blind_flicks_rarely_do(string mode)
    {
        play.Tap(mode).Tap("开始");
        if (mode == "打电脑") play.Tap(Leagues[0]).Wait(1.6f);
        Assert.InRange(Enumerable.Range(1, 10).Count(_ => Wins(Shoot)), 6, 10);
        Assert.InRange(Enumerable.Range(1, 10).Count(_ => Wins(ShootBlindly)), 0, 3);
    }

    /// <summary>Returns whether the child scores more goals than the computer in total over five matches.</summary>
    bool Wins(Action<SimulatedChild, Node> shoot) => Enumerable.Range(1, 5).Sum(_ => PlayMatch(shoot)) > 0;

    /// <summary>Plays a match and returns the child's goals minus the computer's. Also opens the next match.</summary>
    int PlayMatch(Action<SimulatedChild, Node> shoot)
    {
        var child = new SimulatedChild(play, dice.Range(1, 1000));
        var finger = play.World.SceneRoot.AddChild("Finger");
        finger.AddPicture(Art.Icon("plain-circle"), 1);
        child.Play(200, () =>
        {
            if (Match.MayShoot(First)) shoot(child, finger);
        }, until: () => Match.gameIsFinished);
        finger.Destroy();
        var lead = First.goals - Second.goals;
        play.Wait(2).Tap("再来一场");
        return lead;
    }

    /// <summary>Flicks a disc that is close to the ball and can push it straight towards the opponent's goal.</summary>
    void Shoot(SimulatedChild child, Node finger)
    {
        var ball = Match.ball.Node.Position2D;
        var toGoal = Vector2.Normalize(new Vector2(17, -1) - ball);
        var disc = First.playerTeam.MaxBy(disc =>
        {
            var toBall = ball - disc.Node.Position2D;
            return Vector2.Dot(toGoal, Vector2.Normalize(toBall)) - toBall.Length() / 20;
        })!;
        finger.Position2D = disc.Node.Position2D - 5 * Vector2.Normalize(ball - toGoal - disc.Node.Position2D);
        child.Drag(disc, finger);
    }

    void ShootBlindly(SimulatedChild child, Node finger)
    {
        finger.Position2D = new(dice.Range(-15f, 15), dice.Range(-8f, 8));
        child.Drag(dice.Pick(First.playerTeam), finger);
    }

    [Fact]
    public void A_turn_ends_with_a_flick_or_its_time_and_the_other_side_kicks_off_after_a_goal()
    {
        play.Tap("两个人").Tap("开始").Wait(1.5f);
        Flick(Second, 5);
        Flick(First, 0.6f);
        Assert.True(Match.MayShoot(First));
        Flick(First, 5);
        Assert.False(Match.MayShoot(First) || Match.MayShoot(Second));
        play.Wait(3.6f);
        Assert.True(Match.MayShoot(Second));
        play.Wait(Second.shootTime + 0.1f);
        Assert.True(Match.MayShoot(First));

        Roll(-1);
        Assert.Equal((0, 1), (First.goals, Second.goals));
        play.Wait(3);
        Assert.True(Match.MayShoot(First));
        for (var goals = 1; goals <= 11; goals++)
        {
            Assert.False(Match.gameIsFinished);
            Roll(1);
            Assert.Equal(goals, First.goals);
            play.Wait(3);
        }
        play.Wait(2).Get("玩家1赢了！");
        Assert.Equal(0, play.World.Settings.GetInt("PlayerWins"));
    }

    [Fact]
    public void The_R_key_restarts_the_match_after_a_confirmation()
    {
        play.Tap("两个人").Tap("开始").Wait(1.5f);
        Roll(1);
        play.Tap(Key.R).Wait(0.5f);
        Assert.Equal(1, First.goals);
        play.Tap(Key.R).Wait(0.5f);
        Assert.Equal(0, First.goals);
    }

    [Fact]
    public void A_cup_is_won_in_three_matches_and_ends_with_the_first_defeat()
    {
        foreach (var (matches, button) in new[] { ("WWW", "完成"), ("WL", "Exit"), ("L", "退出") })
        {
            play.Tap("杯赛").Tap("开始");
            foreach (var match in matches)
            {
                play.Tap(play.Texts.First(text => text is "开始" or "继续" or "Continue")).Wait(1.6f);
                play.Until(() => Match.gameIsFinished, () =>
                {
                    Roll(match == 'W' ? 1 : -1);
                    play.Wait(3.1f);
                });
                play.Wait(2).Tap("继续").Wait(0.5f);
            }
            play.Tap(button).Wait(0.5f);
            Assert.Equal(5000, play.World.Settings.GetInt("PlayerMoney"));
            Assert.False(play.World.Settings.Has("TournamentTeams0"));
        }
    }

    [Fact]
    public void A_draw_ends_the_cup()
    {
        play.Tap("杯赛").Tap("开始").Tap("开始").Wait(1.6f);
        play.Until(() => Match.gameIsFinished, () =>
        {
            Match.ball.Node.Position2D = default;
            play.Wait(0.2f);
        });
        play.Wait(2).Get("平局，真精彩！");
        play.Tap("继续").Wait(0.5f).Tap("退出").Wait(0.5f);
        Assert.False(play.World.Settings.Has("TournamentTeams0"));
    }

    [Fact]
    public void A_tap_on_the_first_page_leads_into_a_match()
    {
        play.Tap("开始").Wait(1.5f);
        Assert.True(Match.MayShoot(First));
    }

    [Fact]
    public void Damaged_settings_fall_back_to_their_defaults()
    {
        foreach (var key in new[] { "TorunamentLevel", "LeagueID", "PlayerFlag", "Player2Flag", "PlayerFormation", "GameTime", "GameField", "TournamentTeams0" })
            play.World.Settings.Set(key, key.Length % 2 == 0 ? 99 : -7);
        foreach (var mode in new[] { "打电脑", "两个人", "杯赛" })
        {
            play.Tap(mode).Tap("开始");
            if (mode == "打电脑") play.Tap(Leagues[8]).Wait(1);
            if (mode == "杯赛") play.Tap("开始");
            play.Wait(2);
            Assert.True(Match.MayShoot(First));
            play.Tap(Key.P).Wait(0.5f).Tap("回到菜单").Wait(0.5f);
        }
    }

    [Fact]
    public void Going_back_after_the_choice_of_a_league_cancels_its_match()
    {
        play.Tap("打电脑").Tap("开始").Tap(Leagues[1]).Wait(0.5f).Tap(Key.Escape).Wait(2);
        Assert.Contains("选择你的球队", play.Texts);
    }

    /// <summary>Drags the goalkeeper upwards by this length and releases it.</summary>
    void Flick(zmzqPlayerAI team, float length)
    {
        var position = team.playerTeam[0].Node.Position2D;
        play.Down(play.World.Pointer.WorldToScreen(new(position, 0))).MoveTo(play.World.Pointer.WorldToScreen(new(position + new Vector2(0, length), 0))).Up();
    }

    /// <summary>Rolls the ball into the goal at the right end (1) or at the left end (-1) of the field.</summary>
    void Roll(int side)
    {
        Match.ball.Node.Position2D = new(side * 15.5f, 2);
        Match.ball.Node.Get<Body2D>()!.Velocity = new(side * 20, 0);
        play.Wait(0.3f);
    }
}
