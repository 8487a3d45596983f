namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>
/// A pile of picture tiles above a tray with seven slots. Three identical tiles in the tray vanish. The child wins when all tiles are gone.
/// </summary>
public sealed class TripleTilesScene : GameScene
{
    /// <summary>Scale of the tray and its tiles.</summary>
    const float Zoom = 1.32f;

    const float TrayWidth = (FaSlotManager.SlotCount * FaSlotManager.Step + 30) * Zoom;
    const float TrayY = -420;

    protected override Scenery Scenery => Scenery.Meadow;
    protected override SoundClip Music => Tunes.Puzzling;

    protected override void Build()
    {
        var levelController = Root.AddChild("Board").Add<FaLevelController>();
        var slotManager = Root.AddChild("Tray").Add<FaSlotManager>();
        var game = Root.AddChild("Game").Add(new FaGameController { levelController = levelController, slotManager = slotManager });
        game.levels = Levels(FaLevelLoader.MaxLevel, game);
        // The level buttons show two digits, such as 01.
        foreach (var number in game.levels.Node.GetAllInChildren<Label>()) number.Text = number.Text.PadLeft(2, '0');
        Pages(
            Panel("三个一样",
                Drawing(new TrayDemo(), 900, 400),
                Text("点三个一样的，它们就不见啦！"),
                Button(Icons.Play, "开始", click: game.levels.Open)),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                game.scoreText = Counter(Art.Emoji("star"), "").At(Anchor.TopRight),
                levelController.floorParent = Layer().At(0, 55),
                Drawing(new Tray { SlotManager = slotManager }, TrayWidth, 150 * Zoom).At(0, TrayY),
                slotManager.slots = Layer().At(0, TrayY),
                game.undoButton = Button(Icons.Undo, Theme.Amber).At(640, TrayY),
                RestartButton(game.Play).At(Anchor.BottomRight)),
            // The next level begins by itself, so this page needs no button.
            game.winPanel = Popup("过关啦！", Picture(Art.Emoji("trophy"), 220), game.winText = Title("")),
            game.gameOverPanel = Popup("放不下啦！",
                Text("没关系，再来一次吧！"),
                Button(Icons.Again, "再试一次", click: game.Play)));
        slotManager.slots.UniformScale = Zoom;
        var layers = Enumerable.Range(0, FaLevelController.FloorCount).Select(AddLayer);
        levelController.floors = [.. layers];

        Node AddLayer(int floor) => levelController.floorParent.AddElement(Layer().Named($"Floor {floor}"));
    }
}
