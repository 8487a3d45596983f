namespace Whale.SportsBoard;

/// <summary>A board game against the computer. The board is in the middle, the child on the left and the computer on the right.</summary>
public abstract class BoardGameScene : GameScene
{
    /// <summary>Distance between the middle of the board and the middle of each player's card.</summary>
    const float SeatDistance = 748;

    protected override SoundClip Music => Tunes.Teahouse;

    /// <summary>Creates the pages of the game. Each player is shown with one of their pieces.</summary>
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

    /// <summary>Returns a card that is visible on black and white gratings.</summary>
    static Node Seat(params ReadOnlySpan<Entity> items)
    {
        var card = Card(items);
        card.Get<RoundedPanel>()!.Color = Color.Hex("#A9CBEF");
        return card;
    }

    /// <summary>Returns a board that handles touches. It is hidden until the first game begins.</summary>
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
