namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The level editor, in which the child draws new levels on squared paper.</summary>
public sealed class GravityEditorScene : GameScene
{
    public const string Name = "GravityEditor";

    protected override Scenery Scenery { get; } = Scenery.Space with { FarHillColor = Color.Clear, NearHillColor = Color.Clear };
    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        var camera = Add<Camera>();
        // The middles of the cells are at whole numbers, from 0 to Size - 1.
        var boardCenter = new Vector2(Level.Size - 1) / 2;
        var board = Rect.Around(boardCenter, new(Level.Size));
        camera.Node.Add<zltxLevelEditorCamera>(); // before the zltxCameraController, which limits the position
        camera.Node.Add(new zltxCameraController { cam = camera }).SetTarget(board, player: null);
        Root.AddChild("Paper").At(boardCenter.X, boardCenter.Y).Add(new Paper { Size = board.Size, Order = -1 });

        var editor = Root.AddChild("Editor").Add(new zltxLevelEditor { preview = Root.AddChild("Preview") });
        var block = Button(Props.Block, Theme.White).WithKey(Key.Digit1);
        var player = Button(Props.Player, Theme.White).WithKey(Key.Digit2);
        var spike = Button(Props.Spike, Theme.White).WithKey(Key.Digit3);
        var flag = Button(Props.Flag, Theme.White).WithKey(Key.Digit4);
        var eraser = Button(Art.Emoji("sponge"), Theme.White); // needs no key, because the right mouse button always erases
        // The editor expects the tiles in the order of TileType, and then the eraser.
        editor.toolButtons = [block, player, spike, flag, eraser];
        Column(block, player, spike, flag, eraser).At(-650, -60);
        editor.rotateSpikesButton = Button(Icons.Again, Theme.Purple).WithKey(Key.R).At(-840, -60);
        editor.saveText = Badge("", Theme.White).At(750, 60);
        editor.message = Badge("", Theme.Coral).At(0, 440);
        editor.saveButton = Button(Icons.Check, "保存", Theme.Green).WithKey(Key.S).At(750, -80);
    }
}
