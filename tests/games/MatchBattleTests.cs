using Whale.MatchPuzzles.MatchBattle;

namespace Whale.Tests.Games;

public class MatchBattleTests
{
    const int LastBattle = 11;

    readonly Play play = Play.Open(new MatchBattleScene());

    GyGameManager Game => play.Get<GyGameManager>();
    GyPlayer Hero => Game.player;
    Board<GyIcon> Board => Game.matchingSystem.board;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: LinkIcons, Score: () => Game.levels.Current) { Seconds = 240 };

    void LinkIcons(SimulatedChild child)
    {
        var chain = FindChain();
        // The child searches for a chain for three times the usual reaction time.
        if (chain.Count > 0) child.Draw([.. chain.Select(ScreenPositionOf)], reactionTimesToSearch: 3);
    }

    /// <summary>A slow child can win the early battles. Only a quick child can win the last battle.</summary>
    [Theory]
    [InlineData(1, 4.5f)]
    [InlineData(3, 4.5f)]
    [InlineData(6, 4.5f)]
    [InlineData(8, 4.5f)]
    [InlineData(LastBattle, 2.2f)]
    public void A_child_who_links_skills_in_time_wins(int level, float secondsPerChain)
    {
        Fight(level, secondsPerChain);
        Assert.False(Hero.isDead);
        var scoreOfAllEnemies = GyLevelManager.GetLevel(level).enemyWaves.Sum(ScoreOf);
        Assert.Equal(scoreOfAllEnemies, Game.currentScore);

        play.Wait(1);
        Assert.Contains("打赢啦！", play.Texts);
        play.Wait(1);
        var nextLevel = level == LastBattle ? "无尽模式" : $"第{level + 1}关";
        Assert.Contains(nextLevel, play.Texts);

        static int ScoreOf(EnemyWaveData wave) => wave.count * EnemyKind.All[(int)wave.enemyType].ScoreReward;
    }

    [Fact]
    public void An_inactive_child_loses_and_can_try_again_at_once()
    {
        Game.levels.Play(2);
        play.Wait(90);
        Assert.Contains("休息一下！", play.Texts);

        play.Tap("再试一次").Wait(1);
        Assert.Equal(100, Hero.currentHealth);
        Assert.Contains("第2关", play.Texts);
    }

    [Fact]
    public void A_battle_can_be_restarted_while_icons_fall()
    {
        Game.levels.Play(2);
        play.Wait(1);
        for (var round = 0; round < 2; round++)
        {
            var chain = FindChain();
            var oldIcons = Board.Pieces.ToHashSet();
            DragAcross(chain);
            var removedIcons = oldIcons.Except(Board.Pieces);
            Assert.Equal(chain.Count, removedIcons.Count());
            Game.levels.Play(2);
        }

        // After the child has left, no enemy may beat the hero. Otherwise the result page would open.
        play.Tap(Key.Escape).Wait(60);
        const string titleOfFirstPage = "小猫魔法师";
        Assert.Contains(titleOfFirstPage, play.Texts);
    }

    [Fact]
    public void A_drag_that_begins_while_icons_fall_links_them_when_they_have_landed()
    {
        play.Tap("开始").Wait(1);
        DragAcross(FindChain());
        var cell = new Cell(0, 0);
        play.Down(ScreenPositionOf(cell));
        Assert.False(Board.PieceAt(cell)!.isSelected);
        play.Wait(1);
        Assert.True(Board.PieceAt(cell)!.isSelected);
    }

    [Fact]
    public void A_shield_blocks_a_whole_blow_and_a_hit_brings_a_moment_of_protection()
    {
        Game.levels.Play(1);
        // Three icons bring two shields, and each further icon brings one more.
        Hero.CastSkill(GySkillType.Shield, matchCount: 5);
        Assert.Equal(4, Hero.shieldCount);
        Hero.TakeDamage(99);
        Assert.Equal(3, Hero.shieldCount);
        Assert.Equal(100, Hero.currentHealth);

        // The shields block three of these blows, the fourth one hurts, and the hero is protected from the fifth.
        for (var blow = 0; blow < 5; blow++) Hero.TakeDamage(30);
        Assert.Equal(0, Hero.shieldCount);
        Assert.Equal(70, Hero.currentHealth);

        // The protection lasts for half a second.
        play.Wait(0.6f);
        Hero.TakeDamage(30);
        Assert.Equal(40, Hero.currentHealth);
        // Three icons heal 20 points, and each further icon heals 5 more.
        Hero.CastSkill(GySkillType.Meat, matchCount: 6);
        Assert.Equal(75, Hero.currentHealth);
    }

    /// <summary>Fights a battle until it is won or lost, by linking three or four matching icons every few seconds.</summary>
    void Fight(int level, float secondsPerChain)
    {
        Game.levels.Play(level);
        // Checks for the end more often than it links icons, because the next battle begins soon after a victory.
        for (var step = 1; !Hero.isDead && !Game.levels.IsWon(level); step++)
        {
            play.Wait(secondsPerChain / 10);
            if (step % 10 == 0) DragAcross(FindChain());
        }
    }

    /// <summary>Returns three or four neighbouring cells with matching icons, or an empty list if there are none.</summary>
    List<Cell> FindChain()
    {
        // Begins somewhere else each time, so that the hero doesn't always use the same skill.
        var frame = play.World.Time.Frame;
        var starts = Board.Cells.Where(cell => Board.PieceAt(cell)).OrderBy(ShuffledIndex);
        return starts.Select(ChainFrom).FirstOrDefault(chain => chain.Count >= 3) ?? [];

        int ShuffledIndex(Cell cell) => (cell.X * 7 + cell.Y * 3 + frame) % 11;
    }

    List<Cell> ChainFrom(Cell start)
    {
        var skillType = Board.PieceAt(start)!.skillType;
        var chain = new List<Cell> { start };
        while (chain.Count < 4 && Board.Cells.Any(CanFollow)) chain.Add(Board.Cells.First(CanFollow));
        return chain;

        bool CanFollow(Cell cell) => cell.Touches(chain[^1]) && !chain.Contains(cell) && Board.PieceAt(cell)?.skillType == skillType;
    }

    void DragAcross(List<Cell> chain)
    {
        play.Down(ScreenPositionOf(chain[0]));
        foreach (var cell in chain) play.MoveTo(ScreenPositionOf(cell));
        play.Up();
    }

    Vector2 ScreenPositionOf(Cell cell) => Board.Node.Get<Box>()!.LocalToScreen(Board.PositionOf(cell));
}
