namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Somebody small walks through a room that the child can turn, so that a wall becomes the ground, and falls to the flag.</summary>
public sealed class GravityTilesScene : GameScene
{
    public override float LeastWidth => Screen.Widest;
    public const string Name = "GravityTiles";

    protected override Scenery Scenery { get; } = Scenery.Space with { Far = Color.Clear, Near = Color.Clear };
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        Picture(Art.Icon("ringed-planet"), 190).At(-720, 330);
        Picture(Art.Icon("rocket"), 130).At(700, 300);
        var (camera, count) = (Add<Camera>(), LevelShelf.CountOf(World));
        var ui = Add<zltxGameUI>();
        var game = ui.manager = Root.AddChild("Level").Add(new zltxGameManager
        {
            ui = ui,
            cameraController = camera.Node.Add(new zltxCameraController { cam = camera }),
        });
        game.levels = Levels(count, game, isOpen: LevelShelf.IsDrawn);
        var levelPanel = Panel("选择关卡", game.levels);
        var buttons = Row(
            Button("自己做一关", Theme.Purple, () => World.Load(GravityEditorScene.Name)),
            Button(Signs.Play, "开始", click: () => levelPanel.Open()));
        if (LevelShelf.IsDrawn(count)) buttons.Put(Button("玩我做的", Theme.Green, () => game.levels.Play(count)));
        Pages(
            Panel("转动的房间",
                Drawing(new TurnExample(), 900, 440),
                Text("带小家伙走到小旗那里！"),
                buttons),
            levelPanel,
            game.gamePanel = Layer(
                ui.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                ui.tutorialText = Tag("", Theme.White).At(-865, 120),
                ui.compass = Picture(Art.Icon("compass"), 130).At(-865, -110),
                RestartButton(game.Play).At(1050, 250),
                ui.moveLeftButton = HoldButton(Signs.Left).At(-1000, -330),
                ui.moveRightButton = HoldButton(Signs.Right).At(-730, -330),
                ui.gravityLeftButton = HoldButton(Props.TurnLeft, Theme.Purple).WithKey(Key.A).At(730, -330),
                ui.gravityRightButton = HoldButton(Props.TurnRight, Theme.Purple).WithKey(Key.D).At(1000, -330),
                ui.gravityUpButton = HoldButton(Props.TurnUp, Theme.Purple).WithKey(Key.W).At(865, -70)),
            game.winPanel = Popup("到小旗了！",
                Picture(Art.Icon("party-popper"), 200),
                Row(Button(Signs.Again, "再玩一次", Theme.Blue, game.Play), game.levels.NextButton())));
    }
}
