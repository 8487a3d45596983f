namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Somebody small walks through a room that the child can turn, so that a wall becomes the ground, and falls to the flag.</summary>
public sealed class GravityTilesScene : GameScene
{
    public const string Name = "GravityTiles";

    protected override Scenery Scenery { get; } = Scenery.Space with { Far = Color.Clear, Near = Color.Clear };
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var camera = Add<Camera>();
        var ui = Add<zltxGameUI>();
        ui.manager = Root.AddChild("Level").Add(new zltxGameManager
        {
            ui = ui,
            cameraController = camera.Node.Add(new zltxCameraController { cam = camera }),
        });
        Pages(
            ui.startPanel = Panel("转动的房间",
                Drawing(new TurnExample(), 900, 440),
                Text("转动房间，让小家伙走到小旗！"),
                ui.startButton = Button(Signs.Play, "开始")),
            ui.levelPanel = Panel("",
                ui.levels = Levels(LevelShelf.CountOf(World), level => ui.StartLevel(level - 1)),
                Button("自己做一关", Theme.Purple, () => World.Load(GravityEditorScene.Name))),
            ui.gamePanel = Layer(
                ui.levelText = Tag("", Theme.Purple).At(Place.TopLeft),
                ui.tutorialText = Tag("", Theme.White).At(-865, 120),
                ui.compass = Picture(Art.Icon("compass"), 130).At(-865, -110),
                ui.restartLevelButton = RestartButton().At(1050, 250),
                ui.moveLeftButton = HoldButton(Signs.Left).At(-1000, -330),
                ui.moveRightButton = HoldButton(Signs.Right).At(-730, -330),
                ui.gravityLeftButton = HoldButton(Props.TurnLeft, Theme.Purple).WithKey(Key.A).At(730, -330),
                ui.gravityRightButton = HoldButton(Props.TurnRight, Theme.Purple).WithKey(Key.D).At(1000, -330),
                ui.gravityUpButton = HoldButton(Props.TurnUp, Theme.Purple).WithKey(Key.W).At(865, -70)),
            ui.winPanel = Popup("到小旗了！",
                Picture(Art.Icon("party-popper"), 200),
                Row(ui.restartButton = Button(Signs.Again, "再玩一次", Theme.Blue), ui.nextLevelButton = Button("下一关", Theme.Green))));
    }
}
