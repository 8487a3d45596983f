namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>A caterpillar of cubes grows through a garden towards a star, past crates and thorns.</summary>
public sealed class CubeChainScene : GameScene
{
    protected override SoundClip Music => Tunes.Jungle;

    protected override void Build()
    {
        var camera = Add<Camera>();
        camera.IsPerspective = true;
        camera.FieldOfView = 38;
        camera.Background = Props.GroundColor;
        Root.AddChild("Lawn").With(new Model { Mesh = Props.Ground, Tint = Props.GroundColor, Material = Props.Polished });

        var game = Root.AddChild("Game").Add<GameController>();
        game.view = camera.Node.Add(new CameraFollow { cam = camera });
        game.garden = Root.AddChild("Garden").Add<Garden>();
        game.cubeSpawner = Root.AddChild("Cubes"); // contains the cubes, which the game creates
        game.cubeToPlace = Root.AddChild("Marker").With(new Model { Mesh = Props.Cube.Scaled(0.7f), Material = Props.Bright });
        game.face = Root.AddChild("Face").Add<MainCubeManager>();
        game.face.Node.AddPicture(Props.Face, 0.8f);
        game.face.Node.AddChild("Feelers").At(0, 0.6f).AddPicture(Props.Feelers, 0.7f);
        game.levels = Levels(CubeMap.Count, game, isUnlocked: _ => true);
        Pages(
            Panel("方块接龙",
                Drawing(new ChainDemo(), 900, 400),
                Text("亮方块跳到星星那边时，点一下！"),
                Button(Icons.Play, "开始", click: game.levels.Open)),
            Panel("选择关卡", game.levels),
            game.gamePanel = Layer(
                game.levelText = Badge("", Theme.Purple).At(Anchor.TopLeft),
                RestartButton(game.Play).At(Anchor.TopRight)));
    }
}
