using Whale.MatchPuzzles.MatchBattle;

namespace Whale.Tests.Games;

public class MatchBattleTests
{
    readonly Play play = Play.Open(new MatchBattleScene());

    GyGameManager Game => play.Get<GyGameManager>();
    Board<GyIcon> Board => Game.matchingSystem.board;

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), LinkSkills, () => Game.levels.Current) { Seconds = 240 };

    void LinkSkills(SimulatedChild child)
    {
        if (Chain() is { Count: > 0 } chain) child.Draw([.. chain.Select(OnScreen)], search: 3);
    }

    /// <summary>A slow child can win the early battles. Only a quick child can win the last battle.</summary>
    [Theory]
    [InlineData(1, 4.5f)]
    [InlineData(3, 4.5f)]
    [InlineData(6, 4.5f)]
    [InlineData(8, 4.5f)]
    [InlineData(11, 2.2f)]
    public void A_child_who_links_skills_in_time_wins(int level, float pause)
    {
        Assert.True(Fight(level, pause));
        Assert.Equal(GyLevelManager.levels[level - 1].enemyWaves.Sum(wave => wave.count * EnemyKind.All[(int)wave.enemyType].ScoreReward), Game.currentScore);
        play.Wait(1);
        Assert.Contains("打赢啦！", play.Texts);
        play.Wait(1);
        Assert.Contains(level < 11 ? $"第{level + 1}关" : "无尽模式", play.Texts);
    }

    [Fact]
    public void An_inactive_child_loses_and_can_try_again_at_once()
    {
        Game.levels.Play(2);
        play.Wait(90);
        Assert.Contains("休息一下！", play.Texts);
        play.Tap("再试一次").Wait(1);
        Assert.Equal(100, Game.player.currentHealth);
        Assert.Contains("第2关", play.Texts);
        for (var round = 0; round < 2; round++)
        {
            var (chain, pieces) = (Chain(), Board.Pieces.ToHashSet());
            Draw(chain);
            Assert.Equal(chain.Count, pieces.Except(Board.Pieces).Count());
            Game.levels.Play(2); // A restart must also work while pieces are falling.
        }
        play.Tap(Key.Escape).Wait(60);
        Assert.Contains("小猫魔法师", play.Texts);
    }

    [Fact]
    public void A_drag_that_begins_while_icons_fall_links_them_when_they_have_landed()
    {
        play.Tap("开始").Wait(1);
        Draw(Chain());
        var cell = new Cell(0, 0);
        play.Down(OnScreen(cell));
        Assert.False(Board.PieceAt(cell)!.isSelected);
        play.Wait(1);
        Assert.True(Board.PieceAt(cell)!.isSelected);
    }

    [Fact]
    public void A_shield_blocks_a_whole_blow_and_a_hit_brings_a_moment_of_protection()
    {
        Game.levels.Play(1);
        Game.player.CastSkill(GySkillType.Shield, 5);
        Assert.Equal(4, Game.player.shieldCount);
        Game.player.TakeDamage(99);
        Assert.Equal((3, 100), (Game.player.shieldCount, Game.player.currentHealth));
        for (var blow = 0; blow < 5; blow++) Game.player.TakeDamage(30);
        Assert.Equal((0, 70), (Game.player.shieldCount, Game.player.currentHealth));
        play.Wait(0.6f);
        Game.player.TakeDamage(30);
        Game.player.CastSkill(GySkillType.Meat, 6);
        Assert.Equal(75, Game.player.currentHealth);
    }

    /// <summary>Fights a battle by linking three or four matching icons every few seconds. Returns whether the child has won.</summary>
    bool Fight(int level, float pause)
    {
        Game.levels.Play(level);
        for (var step = 1; !Game.player.isDead && !Game.levels.IsWon(level); step++)
        {
            play.Wait(pause / 10);
            if (step % 10 == 0) Draw(Chain());
        }
        return !Game.player.isDead;
    }

    List<Cell> Chain()
    {
        foreach (var start in Board.Cells.Where(cell => Board.PieceAt(cell)).OrderBy(cell => (cell.X * 7 + cell.Y * 3 + play.World.Time.Frame) % 11))
        {
            var chain = new List<Cell> { start };
            while (chain.Count < 4 && Board.Cells.FirstOrDefault(cell => cell.Touches(chain[^1]) && !chain.Contains(cell)
                && Board.PieceAt(cell) is { } icon && icon.skillType == Board.PieceAt(start)!.skillType, new(-1, -1)) is { X: >= 0 } next) chain.Add(next);
            if (chain.Count >= 3) return chain;
        }
        return [];
    }

    void Draw(List<Cell> chain)
    {
        play.Down(OnScreen(chain[0]));
        foreach (var cell in chain) play.MoveTo(OnScreen(cell));
        play.Up();
    }

    Vector2 OnScreen(Cell cell) => Board.Node.Get<Box>()!.LocalToScreen(Board.PositionOf(cell));
}
