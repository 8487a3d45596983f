using Whale.Shooters.CannonMonsters;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CannonMonstersTests
{
    /// <summary>The simulated child looks at the game this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>Seconds that a sweet usually flies until it reaches a monster.</summary>
    const float FlightSeconds = 0.6f;

    /// <summary>Largest aiming error at which the simulated child shoots, in degrees.</summary>
    const float MaxAimingError = 5;

    readonly Play play = Play.Open(new FbdMainMenuScene());

    // The simulated child remembers this from its last look.
    readonly Dictionary<FbdMonsterController, Vector2> lastPositions = [];
    float lastCannonAngle;

    /// <summary>1 while the cannon swings to the left, -1 while it swings to the right.</summary>
    float swingDirection;

    /// <summary>
    /// The score is the negative number of hungry monsters, so it rises by 1 when a monster is full. It falls when a new level adds
    /// monsters, but the trial ignores that.
    /// </summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(StartGame(), Act: FeedNext, Score: () => -Monsters.Count);

    FbdCannonController Cannon => play.Get<FbdCannonController>();
    bool IsSweetLoaded => Cannon.firePoint.IsActiveInTree;
    List<FbdMonsterController> Monsters => play.Get<FbdLevelManager>().activeMonsters;

    /// <summary>The level that the game shows, as in "第3关".</summary>
    int Level
    {
        get
        {
            var levelText = play.Texts.First(text => text.StartsWith('第'));
            return int.Parse(levelText[1..^1]);
        }
    }

    [Fact]
    public void A_child_who_looks_feeds_far_more_monsters_than_blind_shots() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CannonMonsters", againstBlindPlayer: "Space hammered");

    [Fact]
    public void Repeated_presses_after_a_miss_dont_bring_the_next_sweet_earlier()
    {
        StartGame();
        foreach (var monster in Monsters) monster.Node.Get<Collider>()!.IsEnabled = false;
        // Each further miss makes the wait longer.
        Assert.Equal(1.75, MissAndWaitForSweet(), 0.1);
        Assert.Equal(3.5, MissAndWaitForSweet(), 0.1);
    }

    /// <summary>Opens the game from the menu, and waits until it is visible.</summary>
    Play StartGame() => play.Tap("开始").Wait(1);

    /// <summary>Shoots once, and keeps pressing until the next sweet is loaded. Returns the seconds from the miss to this moment.</summary>
    double MissAndWaitForSweet()
    {
        play.Tap(Key.Space);
        play.Until(() => !Cannon.fireButton.IsUsable); // The button is disabled after a miss.
        var missTime = play.World.Time.Now;
        play.Until(() => IsSweetLoaded, () => play.Tap(Key.Space));
        var waitSeconds = play.World.Time.Now - missTime;
        play.Wait(0.1f);
        return waitSeconds;
    }

    [Fact]
    public void Each_level_adds_a_monster_and_all_stay_visible_and_within_reach()
    {
        StartGame();
        for (var level = 1; level <= 14; level++)
        {
            Assert.Equal(level, Level);
            Assert.Equal(level + 3, Monsters.Count);
            var reachedMonsters = new HashSet<FbdMonsterController>();
            // In 20 s, each monster comes within reach at least once.
            for (var second = 0; second < 20; second++)
            {
                play.Wait(1);
                reachedMonsters.UnionWith(Monsters.Where(IsWithinReach));
                // The window shows 17.8 x 10 units, and the largest monster is 2.1 units wide. The cannon is at the bottom.
                Assert.All(Monsters, monster => Assert.InRange(monster.Node.Position2D.X, -7.85f, 7.85f));
                Assert.All(Monsters, monster => Assert.InRange(monster.Node.Position2D.Y, -0.5f, 3.9f));
            }
            Assert.Equal(level + 3, reachedMonsters.Count);
            FeedAll();
        }
    }

    bool IsWithinReach(FbdMonsterController monster) =>
        MathF.Abs(AngleTo(monster.Node.Position2D)) < FbdCannonController.maxRotationAngle;

    /// <summary>Feeds all monsters until they are full, so that the next level begins.</summary>
    void FeedAll()
    {
        foreach (var monster in Monsters.ToArray())
        {
            while (monster.IsEnabled) monster.TakeDamage(); // The monster eats a sweet.
        }
    }

    [Fact]
    public void The_monsters_of_the_first_levels_dont_overlap_at_the_start()
    {
        const float minDistance = 1.59f; // Most monsters are 1.6 units wide.
        StartGame();
        for (var attempt = 0; attempt < 30; attempt++)
        {
            Monsters.Clear(); // The level manager forgets the old monsters, so that only the new ones are compared.
            play.Get<FbdLevelManager>().GenerateMonsters(level: 1 + attempt % 3);
            var positions = Monsters.Select(monster => monster.Node.Position2D.X).Order().ToArray();
            var neighbours = positions.Zip(positions.Skip(1));
            Assert.All(neighbours, pair => Assert.InRange(pair.Second - pair.First, minDistance, 12));
        }
    }

    [Fact]
    public void The_menu_explains_the_game_and_every_game_starts_at_the_first_level()
    {
        play.Tap("怎么玩").Tap(Key.Escape);
        play.Tap("怎么玩").Tap("知道了");
        for (var game = 0; game < 2; game++)
        {
            StartGame().Tap(Key.Space);
            Assert.Equal(1, Level);
            Assert.Equal(4, Monsters.Count);
            FeedAll();
            // The second press comes while the scene fades out, and has no effect.
            play.Tap(Key.Escape).Tap(Key.Escape).Wait(1);
        }
        Assert.Equal("FbdMainMenu", play.World.SceneName);
    }

    [Fact]
    public void The_back_arrow_asks_before_it_discards_a_run()
    {
        StartGame();
        // If this is true, the app's back arrow asks for a second click.
        Assert.True(play.Get<IUnsavedProgress>().HasUnsavedProgress);
    }

    /// <summary>Shoots if the cannon will hit a monster after the child's reaction time.</summary>
    void FeedNext(SimulatedChild child)
    {
        WatchCannon();
        var cannonAngle = CannonAngleAfter(child.Reaction);
        var willHitMonster = false;
        foreach (var monster in Monsters)
        {
            var velocity = WatchVelocity(monster);
            var position = monster.Node.Position2D + velocity * (child.Reaction + FlightSeconds);
            var aimingError = MathF.Abs(AngleTo(position) - cannonAngle);
            if (aimingError < MaxAimingError) willHitMonster = true;
        }
        if (willHitMonster && IsSweetLoaded) child.Tap(Key.Space);
    }

    void WatchCannon()
    {
        // From -180 to 180, as the angles to the monsters.
        var angle = Angles.Difference(0, Cannon.Node.LocalAngle);
        if (angle != lastCannonAngle) swingDirection = MathF.Sign(angle - lastCannonAngle);
        lastCannonAngle = angle;
    }

    float CannonAngleAfter(float seconds)
    {
        const float maxAngle = FbdCannonController.maxRotationAngle;
        var angle = lastCannonAngle + swingDirection * FbdCannonController.rotationSpeed * seconds;
        if (MathF.Abs(angle) <= maxAngle) return angle;
        // The cannon turns back at its largest angle, on the left or on the right, and swings the rest in the other direction.
        var turningAngle = MathF.Sign(angle) * maxAngle;
        var remainingSwing = angle - turningAngle;
        return turningAngle - remainingSwing;
    }

    /// <summary>Returns a monster's velocity since the child last looked, or 0 if the monster is new.</summary>
    Vector2 WatchVelocity(FbdMonsterController monster)
    {
        var position = monster.Node.Position2D;
        var lastPosition = lastPositions.GetValueOrDefault(monster, position);
        lastPositions[monster] = position;
        return (position - lastPosition) * LooksPerSecond;
    }

    /// <summary>Returns the angle from the cannon to a position, measured from the vertical as the cannon's own angle.</summary>
    float AngleTo(Vector2 position)
    {
        var offset = position - Cannon.Node.Position2D;
        return MathF.Atan2(offset.Y, offset.X) * Angles.ToDegrees - 90;
    }
}
