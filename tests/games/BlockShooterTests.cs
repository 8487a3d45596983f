using Whale.Shooters.BlockShooter;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class BlockShooterTests
{
    /// <summary>A block may burst this many seconds too early, because it sinks towards the drops.</summary>
    const float Tolerance = 0.3f;

    readonly Play play = Play.Open(new BlockShooterScene());
    readonly BlockShooterPlayer player;

    public BlockShooterTests() => player = new(play);

    BlGameManager Game => play.Get<BlGameManager>();
    List<BlBlock> Blocks => play.World.FindAll<BlBlock>();
    Vector2 WhalePosition => Game.playerController.Node.Position2D;

    [Fact]
    public void A_child_who_looks_for_small_numbers_gets_further_than_blind_taps()
    {
        play.Tap("开始");
        var looking = AverageScore(player.SprayBestBlock);
        var lookingFast = AverageScore(player.SprayBestBlock, SimulatedChild.GoodDelay);
        var waiting = PlayRound(seed: 1, act: _ => { });
        var guessing = AverageScore(child => child.TapBlindly());
        Assert.InRange(looking, 30, 300);
        Assert.True(lookingFast > looking, $"A child with good reactions scored only {lookingFast} points, and a slower one {looking}.");
        Assert.InRange(waiting, 2, looking / 1.5);
        Assert.InRange(guessing, 0, looking / 1.5);

        // The next round begins as easily as the first, with numbers up to 5.
        Assert.All(Blocks, block => Assert.InRange(block.value, 1, 5));
    }

    double AverageScore(Action<SimulatedChild> act, float delay = SimulatedChild.Delay) =>
        Enumerable.Range(1, 4).Average(seed => PlayRound(seed, act, delay));

    /// <summary>Plays a round, begins the next one, and returns the score.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    /// <param name="delay">Reaction time of the child in seconds.</param>
    int PlayRound(int seed, Action<SimulatedChild> act, float delay = SimulatedChild.Delay)
    {
        var child = new SimulatedChild(play, seed, delay);
        child.Play(900, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.CurrentScore;
        if (Game.IsPlaying) play.Tap(Key.Escape).Tap("开始");
        else play.Wait(2).Tap("再玩一次");
        return score;
    }

    [Fact]
    public void Always_tapping_the_lowest_block_scores_little() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "BlockShooter", againstBlindPlayer: "the lowest object every second");

    [Fact]
    public void Strong_drops_of_water_count_twice_and_a_power_up_lasts_twenty_seconds()
    {
        const float secondsBetweenShots = 0.7f;
        const float secondsBetweenQuickShots = 0.3f;
        BeginWithoutBlocks();
        // A block with a 4 needs four drops. The first of them hits at 0 s, so three more have to follow.
        var secondsWithWeakDrops = SecondsToDestroy(4);
        Assert.Equal(3 * secondsBetweenShots, secondsWithWeakDrops, Tolerance);

        Catch(PowerUpType.LaserBullet); // makes the drops strong
        // The second drop destroys the block, because each one counts twice.
        var secondsWithStrongDrops = SecondsToDestroy(4);
        Assert.Equal(secondsBetweenShots, secondsWithStrongDrops, Tolerance);

        Catch(PowerUpType.DoubleBullet);
        Catch(PowerUpType.SpeedBullet);
        // The third pair of drops destroys the block, because each pair counts four times.
        var secondsWithStrongPairs = SecondsToDestroy(10);
        Assert.Equal(2 * secondsBetweenQuickShots, secondsWithStrongPairs, Tolerance);
        Assert.Equal(3, Game.CurrentScore); // one point for each block

        play.Wait(20); // until all power-ups have ended
        var secondsAfterPowerUps = SecondsToDestroy(4);
        Assert.Equal(3 * secondsBetweenShots, secondsAfterPowerUps, Tolerance);
    }

    /// <summary>Begins a round without blocks, so that a test can add its own blocks.</summary>
    void BeginWithoutBlocks()
    {
        play.Tap("开始");
        Game.blockManager.StopBlockSpawning();
        foreach (var block in Blocks) block.Node.Destroy();
    }

    /// <summary>Lets the whale spray a block with this number. Returns the seconds from the first hit until the block bursts.</summary>
    float SecondsToDestroy(int number)
    {
        var block = AddBlock(number, WhalePosition + new Vector2(0, 7));
        play.Until(() => block.value != number);
        var firstHitTime = play.World.Time.Now;
        play.Until(() => !block);
        return (float)(play.World.Time.Now - firstHitTime);
    }

    BlBlock AddBlock(int number, Vector2 position)
    {
        var node = Game.blockManager.blockPrefab.Instantiate(Game.Node, new(position, 0));
        var block = node.Get<BlBlock>()!;
        block.SetValue(number);
        return block;
    }

    void Catch(PowerUpType type)
    {
        var powerUp = Game.blockManager.powerUpPrefab.Instantiate(Game.Node, new(WhalePosition, 0));
        powerUp.Get<BlPowerUp>()!.SetType(type);
        play.Until(() => !powerUp).Wait(1); // until the drops fired before have left the screen
    }

    [Fact]
    public void A_block_that_touches_the_whale_ends_the_round()
    {
        BeginWithoutBlocks();
        AddBlock(number: 10, WhalePosition + new Vector2(0, 1.5f));
        play.Until(() => !Game.IsPlaying).Wait(2);
        Assert.Contains("碰到方块了", play.Texts);
        Assert.Contains("Score: 0", play.Texts);
        play.Tap("再玩一次");
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void The_whale_waits_in_a_gap_until_a_row_has_passed()
    {
        BeginWithoutBlocks();
        var nextColumn = WhalePosition + new Vector2(Game.blockManager.ColumnWidth, 0);
        AddBlock(number: 10, nextColumn + new Vector2(0, 1.5f));
        play.Tap(Game.playerController.rightMoveButton).Wait(1);
        Assert.Equal(0, WhalePosition.X);
        play.Wait(2);
        Assert.Equal(nextColumn.X, WhalePosition.X, 0.01f);
        Assert.True(Game.IsPlaying);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: player.SprayBestBlock, Score: () => Game.CurrentScore)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };
}
