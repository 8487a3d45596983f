using Whale.MatchPuzzles.MatchBattle;

namespace Whale.Tests.Games;

public class MatchBattleTests
{
    const int LastBattle = 11;

    readonly Play play = Play.Open(new MatchBattleScene());
    readonly MatchBattlePlayer player;

    public MatchBattleTests() => player = new(play);

    GyGameManager Game => play.Get<GyGameManager>();
    GyPlayer Hero => Game.player;
    Board<GyIcon> Board => Game.matchingSystem.board;

    /// <summary>A slow child can win the early battles. Only a quick child can win the last battle.</summary>
    [Theory]
    [InlineData(1, 4.5f)]
    [InlineData(3, 4.5f)]
    [InlineData(6, 4.5f)]
    [InlineData(8, 4.5f)]
    [InlineData(LastBattle, 2.2f)]
    public void A_child_who_links_icons_in_time_wins(int level, float secondsPerChain)
    {
        Fight(level, secondsPerChain);
        Assert.False(Hero.isDead);
        var scoreOfAllEnemies = Game.levelManager.GetLevel(level).enemyWaves.Sum(ScoreOf);
        Assert.Equal(scoreOfAllEnemies, Game.currentScore);

        play.Wait(1);
        Assert.Contains("打赢啦！", play.Texts);
        play.Wait(1);
        var nextLevel = level == LastBattle ? "无尽模式" : $"第{level + 1}关";
        Assert.Contains(nextLevel, play.Texts);

        static int ScoreOf(EnemyWaveData wave) => wave.count * EnemyKind.All[(int)wave.enemyType].ScoreReward;
    }

    /// <summary>Fights a battle until it is won or lost.</summary>
    /// <param name="secondsPerChain">Seconds from one chain of icons to the next.</param>
    void Fight(int level, float secondsPerChain)
    {
        Game.levels.Play(level);
        var nextChainTime = play.World.Time.Now + secondsPerChain;
        play.Until(() => Hero.isDead || Game.levels.IsWon(level), act: PlayFrame);

        void PlayFrame()
        {
            play.Frames(1);
            if (play.World.Time.Now < nextChainTime) return;
            player.LinkIconsAtOnce();
            nextChainTime = play.World.Time.Now + secondsPerChain;
        }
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
        AssertLinkedIconsDisappear();

        // Above the gaps, icons are still falling.
        Game.levels.Play(2);
        AssertLinkedIconsDisappear();
    }

    void AssertLinkedIconsDisappear()
    {
        var chain = player.FindChain();
        var oldIcons = Board.Pieces.ToHashSet();
        player.DragAcross(chain);
        var removedIcons = oldIcons.Except(Board.Pieces);
        Assert.Equal(chain.Count, removedIcons.Count());
    }

    [Fact]
    public void No_enemy_strikes_the_hero_after_the_child_has_left()
    {
        Game.levels.Play(2);
        play.Tap(Key.Escape).Wait(60);
        Assert.Equal(100, Hero.currentHealth);
        Assert.Contains("小猫魔法师", play.Texts); // the title of the first page
    }

    [Fact]
    public void A_drag_that_begins_while_icons_fall_links_them_when_they_have_landed()
    {
        play.Tap("开始").Wait(1);
        player.LinkIconsAtOnce();
        var cell = new Cell(0, 0);
        play.Down(player.ScreenPositionOf(cell));
        Assert.False(IsSelected());
        play.Wait(1);
        Assert.True(IsSelected());

        // While icons fall, the cell may be empty.
        bool IsSelected() => Board.PieceAt(cell) is { isSelected: true };
    }

    [Fact]
    public void Each_shield_blocks_a_whole_blow()
    {
        Game.levels.Play(1);
        // Three icons bring two shields, and each further icon brings one more.
        Hero.CastSkill(GySkillType.Shield, matchCount: 5);
        Assert.Equal(4, Hero.shieldCount);

        Hero.TakeDamage(99);
        Assert.Equal(3, Hero.shieldCount);

        for (var blow = 0; blow < 3; blow++) Hero.TakeDamage(30);
        Assert.Equal(0, Hero.shieldCount);
        Assert.Equal(100, Hero.currentHealth);

        Hero.TakeDamage(30);
        Assert.Equal(70, Hero.currentHealth);
    }

    [Fact]
    public void A_hit_brings_half_a_second_of_protection()
    {
        Game.levels.Play(1);
        Hero.TakeDamage(30);
        Hero.TakeDamage(30);
        Assert.Equal(70, Hero.currentHealth);

        play.Wait(0.6f);
        Hero.TakeDamage(30);
        Assert.Equal(40, Hero.currentHealth);
    }

    [Fact]
    public void Meat_heals_the_hero()
    {
        Game.levels.Play(1);
        Hero.TakeDamage(60);
        // Three icons heal 20 points, and each further icon heals 5 more.
        Hero.CastSkill(GySkillType.Meat, matchCount: 6);
        Assert.Equal(75, Hero.currentHealth);
    }

    [Fact]
    public void The_volumes_are_saved()
    {
        var firstPage = Play.Open(new MatchBattleScene(), play.World.Settings);
        firstPage.Get("Sound volume").Get<Slider>()!.Value = 0.5f;
        firstPage.Get("Music volume").Get<Slider>()!.Value = 0;

        var reopenedSound = Play.Open(new MatchBattleScene(), play.World.Settings).World.Sound;
        Assert.Equal(0.5f, reopenedSound.Volume);
        Assert.Equal(0, reopenedSound.Music.Volume);
        Assert.Equal(1, reopenedSound.Effects.Volume);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        play.Tap("开始").Wait(1);
        return new(play, Act: player.LinkIcons, Score: () => Game.levels.Current) { Seconds = 240 };
    }
}
