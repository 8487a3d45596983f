namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Explains the rules on six pages, each with a picture and a sentence. The child can open them during a round.</summary>
public sealed class Help : Drawable
{
    const float CellSize = 120;

    // The screen shows other colours than the names say. BColor explains why.
    const BColor ShownAsRed = BColor.Cyan;
    const BColor ShownAsBlue = BColor.Teal;
    const BColor ShownAsOrange = BColor.Red;

    // The left half of each picture shows what the child does, and the right half what happens then.
    static readonly Vector2 BeforePosition = new(-210, 0);
    static readonly Vector2 AfterPosition = new(260, 0);
    static readonly Rect ArrowArea = Rect.Around(new(45, 0), new(100));

    static readonly (string Text, Action<Painter> Draw)[] Pages =
    [
        ("三个一样的颜色连成一条线，就能得分！", DrawLine),
        ("两种颜色混在一起，会变成新的颜色。", painter => DrawMixture(painter, new Block(BColor.Yellow), ShownAsRed)),
        ("混好的颜色再加别的颜色，会变黑，擦不掉！", painter => DrawMixture(painter, new Block(ShownAsOrange), ShownAsBlue)),
        ("同一格滴满四滴，这一格就没有了。", DrawBurst),
        ("点一下转圈的箭头，就能换个方向。", DrawTurn),
        ("等得太久，也会少一格。", DrawTimeUp),
    ];

    /// <summary>The popup that contains the pages.</summary>
    public Node panel;

    /// <summary>The sentence below the picture.</summary>
    public Label text;

    /// <summary>Index of the current page.</summary>
    int ind;

    protected override void OnStart() => ShowText();

    public void OnClk_Open_Close()
    {
        if (panel.IsOpen()) panel.Close();
        else panel.Open();
    }

    /// <summary>Shows the next page. After the last one comes the first.</summary>
    public void OnClk_Switch()
    {
        ind = (ind + 1) % Pages.Length;
        ShowText();
    }

    void ShowText() => text.Text = Pages[ind].Text;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6A5"));
        Pages[ind].Draw(painter);
    }

    static void DrawLine(Painter painter)
    {
        for (var x = -1; x <= 1; x++)
        {
            var offset = new Vector2(x * CellSize, 0);
            DrawCell(painter, BeforePosition + offset, new Block(ShownAsRed));
        }
        DrawResult(painter, Art.Emoji("star"));
    }

    static void DrawMixture(Painter painter, Block painted, BColor drop)
    {
        DrawDropOn(painter, painted, drop);
        DrawArrow(painter);
        DrawCell(painter, AfterPosition, painted.Mix(drop));
    }

    static void DrawBurst(Painter painter)
    {
        DrawDropOn(painter, new Block(ShownAsRed, Block.MaxDrops - 1), ShownAsRed);
        DrawResult(painter, Art.Emoji("collision"));
    }

    static void DrawTurn(Painter painter)
    {
        var halfCell = CellSize / 2;
        DrawPair(BeforePosition, new(halfCell, 0));
        painter.Draw(Icons.Again, ArrowArea, color: Theme.Ink);
        DrawPair(AfterPosition, new(0, halfCell));

        void DrawPair(Vector2 center, Vector2 offset)
        {
            DrawCell(painter, center - offset, new Block(ShownAsRed));
            DrawCell(painter, center + offset, new Block(ShownAsBlue));
        }
    }

    static void DrawTimeUp(Painter painter)
    {
        painter.Draw(Art.Emoji("hourglass-done"), Rect.Around(BeforePosition, new(CellSize * 1.5f)));
        DrawResult(painter, Art.Emoji("collision"));
    }

    /// <summary>Draws a drop that falls on a painted cell.</summary>
    static void DrawDropOn(Painter painter, Block painted, BColor drop)
    {
        DrawCell(painter, BeforePosition - new Vector2(30, 32), painted);
        DrawCell(painter, BeforePosition + new Vector2(30, 32), new Block(drop));
    }

    static void DrawCell(Painter painter, Vector2 center, Block paint) =>
        PieceBlock.Draw(painter, Rect.Around(center, new(CellSize * 0.94f)), paint);

    static void DrawResult(Painter painter, Art art)
    {
        DrawArrow(painter);
        painter.Draw(art, Rect.Around(AfterPosition, new(CellSize * 1.5f)));
    }

    static void DrawArrow(Painter painter) => painter.Draw(Icons.Right, ArrowArea, color: Theme.Ink);
}
