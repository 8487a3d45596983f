namespace Whale.Dichoptic.NumbersInOrder;

/// <summary>Bubbles with numbers, seen by one eye alone. The child pops them in their order.</summary>
public sealed class NumbersInOrderScene : GameScene
{
    protected override Scenery Scenery { get; } = Scenery.Even(Theme.Night);
    protected override SoundClip Music => Tunes.Thinking;

    protected override void Build()
    {
        var (place, size) = (Table.Room.Middle, Table.Room.Size);
        var tray = Drawing(new Plate { Color = Theme.Night }, size.X, size.Y).At(place.X, place.Y);
        var game = tray.Node.Add(new shxqLevelManager { gameManager = Add<shxqGameManager>(), field = Layer().Add<Field>() });
        var eyes = EyePanel(game.SelectEye, Drawing(new OrderExample(), 900, 400));
        Pages(
            eyes,
            game.startPanel = Panel("数字泡泡",
                Drawing(new OrderExample(), 900, 400),
                Text("戴上红蓝眼镜。从 1 开始，按顺序点泡泡！"),
                Button(Signs.Play, "开始", click: game.Play)),
            game.gamePanel = Layer(
                tray,
                game.levelCompleteUI = Banner("太棒了！"),
                Row(EyeButton(eyes), game.levelText = Tag("", Theme.Purple)).At(Place.TopLeft)));
    }
}
