namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>
/// On the left a hero fights monsters. On the right the child links icons, and the hero uses the skills that they stand for.
/// </summary>
public sealed class MatchBattleScene : GameScene
{
    const int playerMaxHealth = 100;

    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 170 };
    protected override SoundClip Music => Tunes.March;

    protected override void Build()
    {
        var game = Add<GyGameManager>();
        var health = Bar(Theme.Coral, 290);
        var shields = Row(Picture(Art.Emoji("shield"), 80), Banner(""));
        var battlefield = Root.AddChild("Field");
        game.player = new GyPlayer { maxHealth = playerMaxHealth, healthSlider = health, shieldIcon = shields };
        Root.AddChild("Hero").At(-6.8f, -3.5f).Add(game.player);
        game.enemySpawner = battlefield.Add(new GyEnemySpawner { player = game.player });
        var matchingSystem = Add(new GyMatchingSystem { Cast = game.player.CastSkill });
        var board = Board<GyIcon>(matchingSystem.gridWidth, matchingSystem.gridHeight, matchingSystem.cellSize);
        matchingSystem.board = board;
        game.matchingSystem = matchingSystem;
        game.levels = Levels(game.levelManager.levels.Count, game);
        Pages(
            Panel("小猫魔法师",
                Drawing(new BattleDemo(), 900, 260),
                Text("连起三个一样的魔法，打退小怪兽！"),
                Button(Icons.Play, "开始", click: game.levels.Open),
                Row(
                    Picture(Art.Emoji("speaker-high-volume"), 80),
                    SoundSlider("MasterVolume"),
                    Picture(Art.Emoji("musical-notes"), 80),
                    MusicSlider("MusicVolume", defaultVolume: 0.7f)),
                Row(
                    Picture(Art.Emoji("collision"), 80),
                    EffectsSlider("SFXVolume"),
                    Picture(Art.Emoji("backhand-index-pointing-up"), 80),
                    InterfaceSlider("UIVolume", defaultVolume: 0.8f))),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                board.At(496, -78),
                Column(
                    Row(Picture(GyIcon.Heart, 80), health, shields),
                    Row(game.levelText = Badge("", Theme.Purple), game.scoreText = Counter(Art.Emoji("star"), ""))).At(Anchor.TopLeft),
                game.levelNameText = Banner("").At(-480, 100)),
            // The next battle begins by itself, so this page needs no button.
            game.victoryPanelObject = Popup("打赢啦！", Row(Picture(Art.Emoji("star"), 150), game.victoryText = NumberLabel(""))),
            game.defeatPanelObject = Popup("休息一下！",
                game.resultText = NumberLabel(""),
                Button(Icons.Again, "再试一次", click: game.Play)));
    }
}
