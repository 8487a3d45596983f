using Whale.Shooters.BlockShooter;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BlockShooterTests
{
    readonly Play play = Play.Open(new BlockShooterScene());

    /// <summary>The block that the child sprays.</summary>
    BlBlock? aim;

    /// <summary>Column to which the child has last sent the whale.</summary>
    float goal;

    BlGameManager Game => play.Get<BlGameManager>();
    List<BlBlock> Blocks => play.World.FindAll<BlBlock>();
    Vector2 Whale => Game.playerController.Node.Position2D;

    internal GameTrial GameTrial => new(play.Tap("开始"), SprayBest, () => Game.CurrentScore) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    [Fact]
    public void A_child_who_looks_for_small_numbers_gets_further_than_blind_taps()
    {
        play.Tap("开始");
        var looking = Enumerable.Range(1, 4).Average(seed => PlayRound(seed, SprayBest));
        var good = Enumerable.Range(1, 4).Average(seed => PlayRound(seed, SprayBest, SimulatedChild.GoodDelay));
        var waiting = PlayRound(1, _ => { });
        var guessing = Enumerable.Range(1, 4).Average(seed => PlayRound(seed, child => child.TapBlindly()));
        Assert.InRange(looking, 30, 200);
        Assert.True(good > looking, $"A child with good reactions scored only {good} points, and a slower one {looking}.");
        Assert.InRange(waiting, 2, looking / 2);
        Assert.InRange(guessing, 0, looking / 2);
        Assert.All(Blocks, block => Assert.Contains(block.value, (int[])[1, 2, 3, 5, 7, 10]));
        Assert.True(BlindPlayerList.IsBeaten("the lowest object every second", "BlockShooter"));
    }

    [Fact]
    public void Strong_drops_count_twice_and_a_power_up_lasts_twenty_seconds()
    {
        BeginWithoutBlocks();
        Assert.Equal(3, SecondsFor(4), 0.8f);
        Catch(PowerUpType.LaserBullet);
        Assert.Equal(1.5f, SecondsFor(4), 0.8f);
        Catch(PowerUpType.DoubleBullet);
        Catch(PowerUpType.SpeedBullet);
        Assert.Equal(0.9f, SecondsFor(10), 0.5f);
        Assert.Equal(3, Game.CurrentScore);
        play.Wait(20);
        Assert.Equal(3, SecondsFor(4), 0.8f);

        float SecondsFor(int number)
        {
            var block = Send(Game.blockManager.blockPrefab, Whale + new Vector2(0, 7)).Get<BlBlock>()!;
            block.SetValue(number);
            play.Until(() => block.value != number);
            var begin = play.World.Time.Now;
            play.Until(() => !block);
            return (float)(play.World.Time.Now - begin) + 0.75f;
        }

        void Catch(PowerUpType type)
        {
            var power = Send(Game.blockManager.powerUpPrefab, Whale);
            power.Get<BlPowerUp>()!.SetType(type);
            play.Until(() => !power);
        }
    }

    [Fact]
    public void A_block_that_touches_the_whale_ends_the_round()
    {
        BeginWithoutBlocks();
        Send(Game.blockManager.blockPrefab, Whale + new Vector2(0, 1.5f)).Get<BlBlock>()!.SetValue(10);
        play.Until(() => !Game.IsPlaying).Wait(2);
        Assert.Contains("碰到方块了", play.Texts);
        Assert.Contains("Score: 0", play.Texts);
        play.Tap("再玩一次");
        Assert.True(Game.IsPlaying);
    }

    int PlayRound(int seed, Action<SimulatedChild> want, float delay = SimulatedChild.Delay)
    {
        var child = new SimulatedChild(play, seed, delay);
        child.Play(900, () => want(child), until: () => !Game.IsPlaying);
        var score = Game.CurrentScore;
        if (Game.IsPlaying) play.Tap(Key.Escape).Tap("开始");
        else play.Wait(2).Tap("再玩一次");
        return score;
    }

    void SprayBest(SimulatedChild child) => child.Tap(Best());

    /// <summary>Returns the screen position from which to shoot next.</summary>
    Vector2 Best()
    {
        var above = Blocks.FindAll(block => block.Node.Position2D.Y > Whale.Y - 1.3f);
        var height = above.Select(block => block.Node.Position2D.Y).DefaultIfEmpty().Min();
        var row = above.FindAll(block => block.Node.Position2D.Y < height + 1);
        var gaps = Enumerable.Range(-3, 7).Select(i => i * 1.9f).Where(x => !row.Exists(block => MathF.Abs(block.Node.Position2D.X - x) < 1)).ToList();
        if (!row.Contains(aim!)) aim = row.MinBy(block => block.value * 4 + Distance(block.Node.Position2D.X));
        goal = height < Whale.Y + 5 && gaps.Count > 0 ? gaps.MinBy(Distance) : aim ? aim.Node.Position2D.X : goal;
        return play.World.Pointer.WorldToScreen(new(goal, 2, 0));

        float Distance(float x) => MathF.Abs(x - goal);
    }

    /// <summary>Begins a round without blocks, so that a test can add its own blocks.</summary>
    void BeginWithoutBlocks()
    {
        play.Tap("开始");
        Game.blockManager.StopBlockSpawning();
        foreach (var block in Blocks) block.Node.Destroy();
    }

    Node Send(Template template, Vector2 position) => template.Instantiate(Game.Node, new(position, 0));
}
