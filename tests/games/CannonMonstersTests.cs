using Whale.Shooters.CannonMonsters;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CannonMonstersTests
{
    readonly Play play = Play.Open(new FbdMainMenuScene());
    readonly CannonMonstersPlayer player;

    public CannonMonstersTests() => player = new(play);

    FbdCannonController Cannon => play.Get<FbdCannonController>();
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
    public void A_child_who_looks_feeds_more_monsters_than_blind_shots() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "CannonMonsters", againstBlindPlayer: "Space hammered");

    [Fact]
    public void Repeated_presses_after_a_miss_dont_bring_the_next_sweet_earlier()
    {
        const double secondsAfterMiss = 1.5;
        StartGame();
        // Without colliders, the monsters can't be hit.
        foreach (var monster in Monsters) monster.Node.Get<Collider>()!.IsEnabled = false;
        var secondsAfterFirstMiss = MissAndWaitForSweet();
        var secondsAfterSecondMiss = MissAndWaitForSweet();
        Assert.Equal(secondsAfterMiss, secondsAfterFirstMiss, 0.1);
        Assert.Equal(secondsAfterMiss, secondsAfterSecondMiss, 0.1);
    }

    /// <summary>Opens the game from the menu, and waits until it is visible.</summary>
    Play StartGame() => play.Tap("开始").Wait(1);

    /// <summary>Shoots once, and keeps pressing until the next sweet is loaded. Returns the seconds from the miss to this moment.</summary>
    double MissAndWaitForSweet()
    {
        play.Tap(Key.Space);
        play.Until(() => !play.World.Find<FbdBulletController>()); // The sweet has left the screen.
        var missTime = play.World.Time.Now;
        play.Until(() => Cannon.firePoint.IsActiveInTree, () => play.Tap(Key.Space));
        var waitSeconds = play.World.Time.Now - missTime;
        play.Wait(0.1f);
        return waitSeconds;
    }

    [Fact]
    public void Each_level_adds_a_monster_and_all_stay_visible_and_within_reach()
    {
        // Within these limits, even the largest monster is entirely visible, and above the cannon.
        const float maxDistanceFromMiddle = 7.85f;
        const float minY = -0.5f;
        const float maxY = 3.9f;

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
                reachedMonsters.UnionWith(Monsters.Where(monster => player.IsWithinReach(monster.Node.Position2D)));
                Assert.All(Monsters, monster => Assert.InRange(MathF.Abs(monster.Node.Position2D.X), 0, maxDistanceFromMiddle));
                Assert.All(Monsters, monster => Assert.InRange(monster.Node.Position2D.Y, minY, maxY));
            }
            Assert.Equal(level + 3, reachedMonsters.Count);
            FeedAll();
        }
    }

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
            Monsters.Clear(); // This removes the old monsters from the list, so that only the new ones are compared.
            var level = 1 + attempt % 3;
            play.Get<FbdLevelManager>().GenerateMonsters(level);
            var positions = Monsters.Select(monster => monster.Node.Position2D.X).Order().ToArray();
            var neighbours = positions.Zip(positions.Skip(1));
            Assert.All(neighbours, pair => Assert.True(pair.Second - pair.First >= minDistance));
        }
    }

    [Fact]
    public void The_menus_explanation_can_be_closed_with_the_key_or_the_button()
    {
        const string explanationButton = "怎么玩";
        play.Tap(explanationButton).Tap(Key.Escape).Wait(Pointer.DoubleClickSeconds);
        play.Tap(explanationButton).Tap("知道了");
        StartGame();
        Assert.Equal(1, Level);
    }

    [Fact]
    public void Every_game_starts_at_the_first_level()
    {
        for (var game = 0; game < 2; game++)
        {
            StartGame().Tap(Key.Space); // The sweet is still flying when the child leaves.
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

    /// <summary>The score is negative, so that it rises when a monster is full and leaves the list.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(StartGame(), Act: player.FeedNext, Score: () => -Monsters.Count);
}
