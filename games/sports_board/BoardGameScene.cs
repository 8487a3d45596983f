namespace Whale.SportsBoard;

/// <summary>A game against the computer: the board is in the middle, the child on its left and the computer on its right.</summary>
public abstract class BoardGameScene : GameScene
{
    /// <summary>From the middle of the board to the middle of what stands beside it.</summary>
    const float SeatDistance = 748;

    protected override SoundClip Music => Tunes.Teahouse;

    /// <summary>The child and the computer are told by their pieces.</summary>
    protected static void MakePages(BoardGame game, string title, Demo demo, string rule, Art childsPiece, Art computersPiece) => Pages(
        Panel(title,
            Drawing(demo, 900, 360),
            Text(rule),
            Button(Signs.Play, "开始", click: game.Play)),
        game.gamePanel = Layer(
            game.child = Player("child", childsPiece, Text("你")).At(-SeatDistance, 0),
            game.computer = Player("robot", computersPiece, game.computerText = Text("电脑")).At(SeatDistance, 0),
            game.stateText = Tag("", Theme.Purple).At(Anchor.TopLeft),
            RestartButton(game.Play).Named("Restart").At(Anchor.BottomLeft),
            game.winImage = Picture(Art.Icon("trophy"), 420)),
        game.losePanel = Layer(
            Seat(game.endFace = Picture(Art.Icon("child"), 190), Row(Picture(childsPiece, 64), Text("你"))).At(-SeatDistance, 0),
            Column(
                Seat(Picture(Art.Icon("robot"), 190), game.endText = Text("")),
                Button(Signs.Again, "再玩一次", click: game.Play)).At(SeatDistance, 0)));

    static Node Player(string face, Art piece, Label name) => Seat(Picture(Art.Icon(face), 190), Row(Picture(piece, 64), name));

    /// <summary>A card that stands out from gratings, which may be black or white behind it.</summary>
    static Node Seat(params ReadOnlySpan<Entity> items)
    {
        var card = Card(items);
        card.Get<RoundedPanel>()!.Color = Color.Hex("#A9CBEF");
        return card;
    }

    /// <summary>A board that can be touched. It comes into view with the first game.</summary>
    protected Node Board(WoodenBoard look, Vector2 size)
    {
        var board = Root.AddChild("Board");
        board.Hide();
        look.Size = size;
        board.Add(look);
        board.Add(new BoxCollider { Size = size, IsTrigger = true });
        return board;
    }
}
