namespace Whale.Jumps.SlashDots;

/// <summary>A kitten runs around a melon. When the child taps, the kitten jumps and slashes the fruits that circle the melon.</summary>
public sealed class SlashDotsScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Meadow with { HillRise = 120 };

    protected override void Build()
    {
        var game = Add<GameManager>();
        game.camera = Add<Camera>();
        game.music = Add(new SoundSource { Clip = Tunes.Dance, IsMusic = true, Loops = true, PlaysWhenShown = true });
        game.input = Add<InputTouch>();

        foreach (var (emoji, width, x, y) in Props.Orchard)
        {
            var decoration = WorldPicture(Art.Emoji(emoji), width).At(x, y);
            decoration.Order = -3;
        }
        WorldPicture(Art.Emoji("sun"), 4.6f).At(14.5f, 5.2f).With(new RotationBackgroundRandom()).Order = -3;
        game.friends =
        [
            Friend("rabbit-face", Theme.Pink, x: -18.2f),
            Friend("frog", Theme.Amber, x: -13.8f),
            Friend("panda", Theme.Teal, x: 13.8f),
            Friend("monkey-face", Theme.Purple, x: 18.2f),
        ];
        WorldPicture(Props.Post, 1.6f).At(0, -11).Order = -1;
        AddJumpRange();
        game.melon = Root.AddChild("Melon");
        game.melon.AddPicture(Props.Melon, 5.2f).Order = 2;
        // The kitten turns around here after each lap.
        WorldPicture(Art.Emoji("triangular-flag"), 2.6f).At(0.7f, 3.6f).Order = 1;

        var curtain = game.camera.Node.AddChild("Curtain");
        curtain.AddPicture(Props.Curtain, 2.6f).Order = 9; // At its full scale of 10, the curtain just covers the close-up after a failure.
        curtain.UniformScale = 0;
        game.spriteDotGameOverZoom = curtain;

        game.obstaclesParent = Root.AddChild("Ring");
        // When the pivot rotates, the kitten runs around the melon.
        var pivot = Root.AddChild("Pivot");
        game.rotatePlayer = pivot;
        game.player = pivot.AddChild("Player");
        game.guyAnim = game.player.AddChild("Kitten").Add<GuyAnim>();

        Pages(
            Panel("小猫切水果",
                Drawing(new SlashDemo(), 900, 400),
                Text("点一下或按住，小猫就跳出去切水果。别碰到刺球！"),
                Button(Icons.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.levelText = Counter(Art.Emoji("crossed-swords"), "").At(Anchor.TopLeft),
                Row(
                    game.buttonLastLevel = Button(Icons.Left),
                    game.buttonNextLevel = Button(Icons.Right)).At(Anchor.BottomLeft)));
    }

    /// <summary>
    /// Adds an animal that watches the kitten. Like all widgets, the figure adds itself to the scene that is being built.
    /// </summary>
    static Figure Friend(string head, Color coat, float x)
    {
        var friend = Figure(Art.Emoji(head), coat, 5.4f).At(x, -5.4f);
        friend.LooksLeft = x > 0;
        friend.Order = -2;
        return friend;
    }

    /// <summary>Adds a circle that shows how far the kitten jumps.</summary>
    void AddJumpRange()
    {
        var circle = Root.AddChild("Reach").Add(new Line { Width = 0.14f, Colors = [Theme.White.WithAlpha(0.5f)] });
        for (var angle = 0; angle <= 360; angle += 4) circle.Points.Add(Angles.Direction(angle) * Level.RingRadius);
    }
}
