namespace Whale.Jumps.SlashDots;

/// <summary>A kitten with a sword runs around a melon and jumps out to the fruits that turn around it.</summary>
public sealed class SlashDotsScene : GameScene
{
    protected override Scenery Scenery { get; } =
        new(Color.Hex("#7CC8EE"), Color.Hex("#CBF0FA"), Color.Hex("#D9F5FC"), Color.Hex("#EAFBFF"), Flecks.Clouds, 380, new(9, 0));

    protected override void Build()
    {
        var game = Add<GameManager>();
        game.camera = Add<Camera>();
        game.music = Add(new SoundSource { Clip = Tunes.Dance, IsMusic = true, Loops = true, PlaysWhenShown = true });
        game.input = Add<InputTouch>();

        game.friends =
        [
            .. Cloud(-18, Friend("rabbit-face", Theme.Pink), Friend("frog", Theme.Amber)),
            .. Cloud(18, Friend("panda", Theme.Green), Friend("monkey-face", Theme.Purple)),
        ];
        Root.AddChild("Melon").Sprite(Props.Melon, 5.2f).Order = 2;
        game.spriteDotGameOverZoom = game.camera.Node.AddChild("Curtain");
        game.spriteDotGameOverZoom.Sprite(Props.Curtain, 6).Order = 9;
        game.spriteDotGameOverZoom.Zoom = 0;
        game.obstaclesParent = Root.AddChild("Ring");
        game.rotatePlayer = Root.AddChild("Pivot");
        game.player = game.rotatePlayer.AddChild("Player");
        game.guyAnim = game.player.AddChild("Kitten").At(0, -GuyAnim.Shoulder).Add<GuyAnim>();

        Pages(
            Panel("小猫切水果",
                Drawing(new SlashExample(), 900, 400),
                Text("按住，小猫就跳出去切水果。别碰到刺球！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                game.levelText = Counter(Art.Icon("crossed-swords"), "").At(Place.TopLeft),
                Row(game.buttonLastLevel = Button(Signs.Left), game.buttonNextLevel = Button(Signs.Right)).At(Place.BottomLeft)));
    }

    static Figure Friend(string head, Color coat) => Figure(Art.Icon(head), coat, 4.6f);

    /// <summary>Two who look on.</summary>
    static Figure[] Cloud(float x, params Figure[] friends)
    {
        var cloud = Sprite(Props.Cloud, 10).At(x, -3).With(new MoveRandom());
        for (var i = 0; i < friends.Length; i++)
        {
            friends[i].Node.SetParent(cloud.Node, keepPlace: false);
            (friends[i].At(i * 4 - 2, 3.1f).LooksLeft, friends[i].Order) = (x > 0, -1);
        }
        return friends;
    }
}
