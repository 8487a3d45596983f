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
        var looking = PlayRounds(player.SprayBestBlock);
        var lookingFast = PlayRounds(player.SprayBestBlock, SimulatedChild.GoodDelay);
        var waiting = PlayRounds(_ => { });
        var guessing = PlayRounds(child => child.TapBlindly());
        Assert.InRange(looking.MeanScore, 30, 300);
        Assert.True(
            lookingFast.MeanScore > looking.MeanScore,
            $"A child with good reactions scored only {lookingFast.MeanScore} points, and a slower one {looking.MeanScore}.");
        // A whale that never moves bursts one block of each row, and survives.
        Assert.InRange(waiting.PointsPerMinute, 1, looking.PointsPerMinute / 1.5);
        Assert.InRange(guessing.MeanScore, 0, looking.MeanScore / 1.5);

        // The next round begins as easily as the first, with numbers up to 5.
        Assert.All(Blocks, block => Assert.InRange(block.value, 1, 5));
    }

    /// <summary>Plays four rounds of at most 15 minutes, and begins the next one.</summary>
    /// <param name="act">Chooses the child's next action.</param>
    /// <param name="delay">Reaction time of the child in seconds.</param>
    (float MeanScore, float PointsPerMinute) PlayRounds(Action<SimulatedChild> act, float delay = SimulatedChild.Delay)
    {
        const int rounds = 4;
        var totalScore = 0f;
        var totalSeconds = 0f;
        for (var round = 1; round <= rounds; round++)
        {
            var child = new SimulatedChild(play, seed: round, delay);
            totalSeconds += child.Play(900, () => act(child), until: () => !Game.IsPlaying);
            totalScore += Game.CurrentScore;
            if (Game.IsPlaying) play.Tap(Key.Escape).Tap("开始");
            else play.Wait(2).Tap("再玩一次");
        }
        return (totalScore / rounds, totalScore / totalSeconds * 60);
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
