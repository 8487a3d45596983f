namespace Whale.SportsBoard;

/// <summary>
/// A board game against the computer. The board is in the middle, with a card for the child on the left and a card for the computer on the
/// right.
/// </summary>
public abstract class BoardGameScene : GameScene
{
    /// <summary>Distance from the middle of the board to the middle of each player's card.</summary>
    const float CardDistance = 748;

    protected override SoundClip Music => Tunes.Teahouse;

    /// <summary>
    /// Creates the pages of a board game. The game page has a card for the child and one for the computer, each with a picture of a piece.
    /// </summary>
    protected static void MakePages(BoardGame game, string title, Demo demo, string[] texts, Art childsPiece, Art computersPiece) => Pages(
        Panel(title,
        [
            Drawing(demo, 900, 360),
            .. texts.Select(text => Text(text)),
            Button(Icons.Play, "开始", click: game.Play),
        ]),
        game.gamePanel = Layer(
            game.childCard = PlayerWithPiece("child", childsPiece, Text("你")).At(-CardDistance, 0),
            game.computerCard = PlayerWithPiece("robot", computersPiece,
                game.computerText = Text("电脑")).At(CardDistance, 0),
            game.stateText = Badge("", Theme.Purple).At(Anchor.TopLeft),
            RestartButton(game.Play).Named("Restart").At(Anchor.BottomLeft),
            game.winImage = Picture(Art.Emoji("trophy"), 420)),
        // This page replaces the game page, so it has cards of its own, at the same positions.
        game.resultPanel = Page(
            PlayerCard(game.resultFace = Picture(Art.Emoji("child"), 190), Row(Picture(childsPiece, 64), Text("你"))).At(-CardDistance, 0),
            Column(
                PlayerCard(Picture(Art.Emoji("robot"), 190), game.resultText = Text("")),
                Button(Icons.Again, "再玩一次", click: game.Play))
                .At(CardDistance, 0)));

    static Node PlayerWithPiece(string face, Art piece, Label name) =>
        PlayerCard(Picture(Art.Emoji(face), 190), Row(Picture(piece, 64), name));

    /// <summary>Returns a player's card. It is light blue, because the background can have black and white stripes.</summary>
    static Node PlayerCard(params ReadOnlySpan<Entity> items)
    {
        var card = Card(items);
        card.Get<RoundedPanel>()!.Color = Color.Hex("#A9CBEF");
        return card;
    }

    /// <summary>Creates the board, which handles touches. It is hidden until the first game begins.</summary>
    protected Node Board(WoodenBoard drawing, Vector2 size)
    {
        var board = Root.AddChild("Board");
        board.Hide();
        drawing.Size = size;
        board.Add(drawing);
        board.Add(new BoxCollider2D { Size = size, IsTrigger = true });
        return board;
    }
}
