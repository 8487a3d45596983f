using Whale.Shooters.CannonMonsters;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class CannonMonstersTests
{
    readonly Play play;
    readonly Dictionary<FbdMonsterController, Vector2> before = [];
    float lastAngle, turn;

    public CannonMonstersTests()
    {
        var world = new World([
            new("FbdMainMenu", "Game", () => new FbdMainMenuScene()),
            new("FbdGameScene", "Game", () => new FbdGameScene())], seed: Play.Seed + 1);
        world.Load("FbdMainMenu");
        play = new Play(world);
    }

    FbdCannonController Cannon => play.Get<FbdCannonController>();
    List<FbdMonsterController> Monsters => play.Get<FbdLevelManager>().activeMonsters;
    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), FeedNext, () => -Monsters.Count);
    int Level => int.Parse(play.Texts.First(text => text.StartsWith('第'))[1..^1]);

    [Fact]
    public void A_child_who_looks_feeds_three_times_as_many_monsters_as_blind_shots() =>
        Assert.True(BlindPlayerList.IsBeaten("Space hammered", "CannonMonsters"));

    [Fact]
    public void Repeated_presses_after_a_miss_dont_bring_the_next_sweet_earlier()
    {
        play.Tap("开始").Wait(1);
        foreach (var monster in Monsters) monster.Node.Get<Collider>()!.IsEnabled = false;
        foreach (var seconds in new[] { 1.75f, 3.5f })
        {
            play.Tap(Key.Space);
            play.Until(() => !Cannon.fireButton.IsUsable);
            var missed = play.World.Time.Now;
            play.Until(() => Cannon.firePoint.IsActiveInTree, () => play.Tap(Key.Space));
            Assert.Equal(seconds, play.World.Time.Now - missed, 0.1);
            play.Wait(0.1f);
        }
    }

    [Fact]
    public void Each_level_adds_a_monster_and_all_stay_visible_and_within_reach()
    {
        play.Tap("开始").Wait(1);
        for (var level = 1; level <= 14; level++)
        {
            Assert.Equal((level, level + 3), (Level, Monsters.Count));
            var reached = new HashSet<FbdMonsterController>();
            for (var second = 0; second < 20; second++)
            {
                play.Wait(1);
                reached.UnionWith(Monsters.Where(monster => MathF.Abs(AngleTo(monster.Node.Position2D)) < FbdCannonController.maxRotationAngle));
                Assert.All(Monsters, monster => Assert.InRange(monster.Node.Position2D.X, -9.1f, 9.1f));
                Assert.All(Monsters, monster => Assert.InRange(monster.Node.Position2D.Y, -0.7f, 4.1f));
            }
            Assert.Equal(level + 3, reached.Count);
            foreach (var monster in Monsters.ToArray())
                while (monster.IsEnabled) monster.TakeDamage();
        }
    }

    [Fact]
    public void The_monsters_of_the_first_levels_dont_overlap_at_the_start()
    {
        play.Tap("开始").Wait(1);
        for (var attempt = 0; attempt < 30; attempt++)
        {
            Monsters.Clear();
            play.Get<FbdLevelManager>().GenerateMonsters(level: 1 + attempt % 3);
            var positions = Monsters.Select(monster => monster.Node.Position2D.X).Order().ToArray();
            Assert.All(positions.Zip(positions.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 1.59f, 12));
        }
    }

    [Fact]
    public void The_menu_explains_the_game_and_every_game_starts_at_the_first_level()
    {
        play.Tap("怎么玩").Tap(Key.Escape).Tap("怎么玩").Tap("知道了");
        for (var trial = 0; trial < 2; trial++)
        {
            play.Tap("开始").Wait(1).Tap(Key.Space);
            Assert.Equal((1, 4), (Level, Monsters.Count));
            foreach (var monster in Monsters.ToArray()) monster.TakeDamage();
            play.Tap(Key.Escape).Tap(Key.Escape).Wait(1);
        }
        Assert.Equal("FbdMainMenu", play.World.SceneName);
    }

    [Fact]
    public void The_arrow_asks_before_it_discards_a_run() => Assert.True(play.Tap("开始").Wait(1).Get<IUnsavedProgress>().HasUnsavedProgress);

    void FeedNext(SimulatedChild child)
    {
        if (WillHitMonster(child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>Returns whether the cannon will hit a monster if the child taps after this delay.</summary>
    bool WillHitMonster(float delay)
    {
        const float looksPerSecond = 10, flight = 0.6f;
        var angle = (Cannon.Node.LocalAngle + 180) % 360 - 180;
        if (angle != lastAngle) turn = MathF.Sign(angle - lastAngle);
        lastAngle = angle;
        var next = angle + turn * FbdCannonController.rotationSpeed * delay;
        if (MathF.Abs(next) > FbdCannonController.maxRotationAngle) next = MathF.Sign(next) * FbdCannonController.maxRotationAngle * 2 - next;
        return Monsters.FindAll(IsThere).Count > 0 && Cannon.firePoint.IsActiveInTree;

        bool IsThere(FbdMonsterController monster)
        {
            var position = monster.Node.Position2D;
            var speed = (position - before.GetValueOrDefault(monster, position)) * looksPerSecond;
            before[monster] = position;
            return MathF.Abs(AngleTo(position + speed * (delay + flight)) - next) < 5;
        }
    }

    float AngleTo(Vector2 position)
    {
        var offset = position - Cannon.Node.Position2D;
        return MathF.Atan2(offset.Y, offset.X) * Angles.ToDegrees - 90;
    }
}
