using Whale.Shooters.Archer;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class ArcherTests
{
    const float MaxRoundSeconds = 120;

    /// <summary>Seconds until all five enemies of the first level have appeared.</summary>
    const float FirstLevelSpawnSeconds = 3.1f;

    readonly Play play = Play.Open(new ArcherScene());
    readonly ArcherPlayer player;

    public ArcherTests() => player = new(play);

    BwGameManager Game => play.Get<BwGameManager>();
    BwLevelManager Levels => play.Get<BwLevelManager>();
    Node Archer => Game.player.Node;
    List<BwEnemy> Enemies => play.World.FindAll<BwEnemy>();
    List<BwArrow> Arrows => play.World.FindAll<BwArrow>();

    /// <summary>The score that the game shows, as in "分数: 20".</summary>
    int Score
    {
        get
        {
            var scoreText = play.Texts.First(text => text.StartsWith("分数"));
            return int.Parse(scoreText[4..]);
        }
    }

    [Fact]
    public void A_child_who_looks_wins_levels_and_scores_far_more_than_blind_taps()
    {
        const int maxScoreWithoutWin = 80; // from four of the five enemies in the first level, with up to 20 points each
        var looking = new List<int>();
        var guessing = new List<int>();
        play.Tap("开始");
        for (var round = 1; round <= 5; round++)
        {
            looking.Add(PlayRound(round, player.ShootOrDodge));
            guessing.Add(PlayRound(round, child => child.TapBlindly()));
        }
        Assert.All(looking, score => Assert.True(score > maxScoreWithoutWin, $"The child won only {score} points."));
        Assert.InRange(guessing.Average(), 0, looking.Average() / 2);
    }

    /// <summary>Plays a round, begins the next one, and returns the score.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    int PlayRound(int seed, Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play, seed);
        child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Score;
        if (Game.IsPlaying) Game.GameLose();
        play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void An_archer_who_flies_up_and_down_and_shoots_blindly_scores_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "Archer", againstBlindPlayer: "Up and Down alternating every 1 s, Space hammered");

    [Fact]
    public void Each_level_adds_two_enemies_and_ends_with_a_bonus()
    {
        // All enemies are raccoons, and their arrows can't hit the archer.
        Levels.meleeEnemyPercent = 0;
        Archer.Get<BoxCollider2D>()!.IsEnabled = false;

        // The first enemy appears after 1 s.
        const float secondsWithoutEnemies = 0.9f;
        play.Tap("开始").Wait(secondsWithoutEnemies);
        Assert.Empty(Enemies);
        play.Wait(FirstLevelSpawnSeconds - secondsWithoutEnemies);
        Assert.Equal(5, Enemies.Count);
        // There is no plain balloon to shoot, so the guide hand points at a raccoon.
        Assert.Contains(play.Get<GuideHand>().Target, Enemies.Select(enemy => enemy.Node));

        play.Until(() => Arrows.Count > 0); // The end of the level has to remove this arrow.
        foreach (var enemy in Enemies) enemy.Die();
        const int raccoonScore = 20;
        const int levelBonus = 100;
        Assert.Equal(5 * raccoonScore + levelBonus, Score);
        Assert.Empty(Arrows);

        play.Wait(1.6f); // until the next level has begun
        Assert.Contains("关卡: 2", play.Texts);
        play.Wait(4.1f); // until all enemies have appeared
        Assert.Equal(7, Enemies.Count);
    }

    [Fact]
    public void An_arrow_hits_at_most_one_enemy_and_the_next_one_can_follow_soon()
    {
        StartWithoutEnemies();
        // Two balloons hang at the same position, in front of the archer.
        AddStillEnemy(Templates.PlainBalloon, x: 3);
        AddStillEnemy(Templates.PlainBalloon, x: 3);

        play.Tap(Key.Space).Wait(0.1f);
        play.Tap(Key.Space); // comes too early
        Assert.Single(Arrows);
        play.Wait(0.2f).Tap(Key.Space);
        Assert.Equal(2, Arrows.Count);

        play.Until(() => Arrows.Count == 1);
        Assert.Single(Enemies);
        play.Until(() => Arrows.Count == 0);
        Assert.Empty(Enemies);
    }

    void StartWithoutEnemies()
    {
        play.Tap("开始");
        Levels.StopLevel();
    }

    /// <summary>Adds an enemy that doesn't move, at the height at which the archer begins.</summary>
    BwEnemy AddStillEnemy(Template template, float x)
    {
        Levels.moveRange = 0;
        return template.Instantiate(Game.Node, new(x, 0, 0)).Get<BwEnemy>()!;
    }

    [Fact]
    public void An_enemy_aims_ahead_of_the_moving_archer()
    {
        var arrow = FlyUpUntilRaccoonShoots();
        var expectedY = Archer.Position2D.Y + Game.player.moveSpeed * player.SecondsToArcher(arrow);
        Assert.Equal(expectedY, player.YAtArcher(arrow), 0.2f);
    }

    [Fact]
    public void A_hit_ends_the_game_and_the_next_one_begins_like_the_first()
    {
        FlyUpUntilRaccoonShoots();
        play.Wait(7); // until the arrow has hit the archer, and the result page is open
        play.Hold(Key.Up, isHeld: false);
        Assert.False(Game.IsPlaying);

        play.Tap("再试一次").Wait(FirstLevelSpawnSeconds);
        Assert.Equal(5, Enemies.Count);
        Assert.Equal(0, Score);
        Assert.Equal(0, Archer.Position2D.Y);
    }

    [Fact]
    public void The_result_page_includes_the_points_of_an_arrow_that_was_still_flying()
    {
        StartWithoutEnemies();
        var balloon = AddStillEnemy(Templates.PlainBalloon, x: 3);
        play.Tap(Key.Space);
        Game.GameLose();
        play.Until(() => !balloon).Wait(2); // until the result page is open
        const int balloonScore = 10;
        Assert.Contains($"到了第1关，得了{balloonScore}分", play.Texts);
    }

    /// <summary>Holds the up key, lets a raccoon shoot once at the flying archer, and returns the arrow.</summary>
    Node FlyUpUntilRaccoonShoots()
    {
        StartWithoutEnemies();
        Game.player.moveSpeed = 0.5f; // so slow that the archer is still below the top when the arrow arrives
        AddStillEnemy(Templates.BalloonWithRaccoon, x: 6);
        Levels.shootInterval = 0.1f;

        play.Hold(Key.Up, isHeld: true);
        play.Until(() => Arrows.Count > 0);
        Levels.shootInterval = 1000; // no second arrow
        return Arrows[0].Node;
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始"), Act: player.ShootOrDodge, Score: () => Score) { IsOver = () => !Game.IsPlaying };
}
