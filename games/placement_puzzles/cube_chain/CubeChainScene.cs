namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>A chain of cubes grows through space to its star, past walls and thorns.</summary>
public sealed class CubeChainScene : GameScene
{
    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        var camera = Add<Camera>();
        (camera.HalfHeight, camera.FieldOfView, camera.Background) = (0, 38, Color.Hex("#8FA4F0"));
        Add<Sky>().Above = Color.Hex("#3D4DA6");

        var game = Root.AddChild("Game").Add<GameController>();
        game.view = camera.Node.Add(new CameraFollow { cam = camera });
        game.cubeSpawner = Root.AddChild("Cubes");
        game.cubeToPlace = Root.AddChild("Marker").With(new Model { Mesh = Props.Cube, Surface = Props.Bright });
        game.cubeToPlace.Zoom = 0.7f;
        game.head = Root.AddChild("Face").Add<MainCubeManager>();
        game.head.Node.Sprite(Props.Face, 0.8f);
        Pages(
            game.startPanel = Panel("方块接龙",
                Drawing(new ChainExample(), 900, 400),
                Text("亮方块跳到星星那边时，点一下！"),
                game.startButton = Button(Signs.Play, "开始")),
            game.levelPanel = Panel("",
                game.levels = Levels(CubeMap.Count, game.JumpToLevel)),
            game.gamePanel = Layer(game.levelText = Tag("", Theme.Purple).At(Place.TopLeft)));
    }
}
