using Whale.Vision.RedBlue;

namespace Whale.Vision.Looming;

/// <summary>Red and blue balls fly towards the child, who only has to look at the middle.</summary>
public sealed class LoomingScene : RedBlueScene
{
    /// <summary>Scale of the templates. The objects grow to a multiple of it.</summary>
    const float TemplateScale = 0.2f;

    static readonly Template Circle = new("Circle", node =>
    {
        node.UniformScale = TemplateScale;
        node.Add(new YcCircleController { dots = RedBluePair.Add(Pictures.Ball, height: 60, node) });
    });

    protected override SoundClip Music => Tunes.Space;

    protected override void Build()
    {
        // The stars are created after the layer of the game, so they lie in front of the balls. They are so faint that they seem to shine
        // through.
        var gameLayer = Layer().Named("Game");
        var stars = Layer().Named("Stars").With(new StarField());
        var game = gameLayer.Add(new YcGameManager
        {
            backgroundShaker = stars.Add<YcBackgroundShaker>(),
            circle = Circle,
            blueUFO = UFOTemplate(Eye.Left),
            redUFO = UFOTemplate(Eye.Right),
        });

        var faceInGame = Preview.Face(190, gazeDirection: new(0.87f, 0.5f), isInExercise: true).At(Anchor.BottomLeft);
        Pages(
            EyePanel(game.SelectEye, GazePreview(game)),
            game.startPanel = Panel("看着中间",
                Preview.Of(FlyingObjects(game), new GazeDots(), height: 400), // adds a face, from which the dots run to the star
                Text("一直看着中间，小球会自己飞过来。"),
                Button(Icons.Play, "开始", Theme.Teal, game.Play)),
            game.gamePanel = Layer(
                game.gaze = Drawing(new GazeDots { Face = faceInGame }, Screen.Size.X, Screen.Size.Y).Node,
                faceInGame,
                game.middle = StarToLookAt(60)));
    }

    /// <summary>Shows a face that looks at the star, while objects fly past.</summary>
    static Node GazePreview(YcGameManager game)
    {
        var face = Preview.Face(230, gazeDirection: new(1, 0));
        var screen = Preview.SmallScreen(FlyingObjects(game), new GazeDots { Face = face }, new(900, 400));
        screen.AddElement(face).At(-310, 0);
        return screen;
    }

    /// <summary>Creates the star, and a shower of objects that fly out of the middle.</summary>
    static Node FlyingObjects(YcGameManager game)
    {
        var objects = Layer().With(new Shower { Game = game });
        return Layer(objects, StarToLookAt(150));
    }

    /// <summary>Creates the star that the child looks at. Both eyes see it.</summary>
    static Picture StarToLookAt(float height) => Picture(Pictures.Star, height);

    static Template UFOTemplate(Eye eye) => new($"UFO for the {eye} eye", node =>
    {
        node.UniformScale = TemplateScale;
        var picture = node.AddElement(Picture(Pictures.UFO, height: 260).ShowOnlyTo(eye));
        node.Add(new YcUFOController { imageComponent = picture });
    });
}
