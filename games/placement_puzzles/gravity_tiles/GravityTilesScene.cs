namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// A small character has to reach a flag. The child can turn the room, so that a wall becomes the floor and the character falls there.
/// </summary>
public sealed class GravityTilesScene : GameScene
{
    public const string Name = "GravityTiles";

    protected override Scenery Scenery { get; } = Scenery.Space with { FarHillColor = Color.Clear, NearHillColor = Color.Clear };
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        // The planet and the rocket are behind the room, because the child can enlarge it.
        Layer(
            Picture(Art.Emoji("ringed-planet"), 190).At(-750, 250),
            Picture(Art.Emoji("rocket"), 130).At(750, 310)).With(new Canvas { Order = -1 });
        var camera = Add<Camera>();
        var levelCount = LevelShelf.CountOf(World);
        var ui = Add<zltxGameUI>();
        var game = Root.AddChild("Level").Add(new zltxGameManager
        {
            ui = ui,
            cameraController = camera.Node.Add(new zltxCameraController { cam = camera }),
        });
        ui.manager = game;
        // Levels from the editor are unlocked from the start. Each of the others is unlocked when the previous one is won.
        game.levels = Levels(levelCount, game, LevelShelf.KeyOf, isUnlocked: LevelShelf.IsFromEditor);
        var buttons = Row(
            Button(Art.Emoji("crayon"), "自己做一关", Theme.Purple, () => World.Load(GravityEditorScene.Name)),
            Button(Icons.Play, "开始", click: game.levels.Open));
        // The levels are numbered from 1, and those from the editor come last.
        var lastLevel = levelCount;
        var hasLevelFromEditor = LevelShelf.IsFromEditor(lastLevel);
        if (hasLevelFromEditor)
        {
            var playOwnLevel = Button(Props.Player, "玩我做的关卡", Theme.Green, () => game.levels.Play(lastLevel));
            buttons.AddElement(playOwnLevel);
        }
        Pages(
            Panel("转动的房间",
                Drawing(new TurnDemo { Levels = game.levels }, 900, 440),
                Text("带小家伙走到小旗那里！"),
                buttons),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                ui.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                ui.tutorialText = Badge("", Theme.White).At(0, -490),
                ui.compass = Picture(Art.Emoji("compass"), 130).At(-750, 0),
                RestartButton(game.Play).At(860, 130),
                ui.moveLeftButton = ControlButton(Icons.Left).Sized(180, 180).At(-830, -330),
                ui.moveRightButton = ControlButton(Icons.Right).Sized(180, 180).At(-635, -330),
                ui.gravityLeftButton = ControlButton(Props.TurnLeft, Theme.Purple).WithKey(Key.A).Sized(180, 180).At(635, -330),
                ui.gravityRightButton = ControlButton(Props.TurnRight, Theme.Purple).WithKey(Key.D).Sized(180, 180).At(830, -330),
                ui.gravityUpButton = ControlButton(Props.TurnUp, Theme.Purple).WithKey(Key.W).Sized(180, 180).At(732, -120)),
            game.winPanel = Popup("走到小旗那里啦！",
                Picture(Art.Emoji("party-popper"), 200),
                Row(Button(Icons.Again, "再玩一次", Theme.Blue, game.Play), game.levels.NextButton())));
    }
}
