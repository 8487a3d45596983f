namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The guide hand moves a piece above the gap. The piece falls, and the full rows light up.</summary>
sealed class RowDemo : Demo
{
    const float CellSize = 62, Fallen = 0.74f;
    static readonly Vector2 Button = new(290, -90);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#22345F"));
        var isFull = LoopProgress >= Fallen;
        for (var x = 0; x < 6; x++)
            for (var y = 0; y < 2; y++)
                if (x is not (3 or 4) && LoopProgress < 0.9f) Block(painter, x, y, isFull ? Theme.White : x < 3 ? Theme.Coral : Theme.Blue);
        var column = IsTapping || LoopProgress > 0.5f ? 3 : 2;
        var height = float.Lerp(4, 0, Ease.In(Progress(0.58f, Fallen)));
        for (var i = 0; i < 4; i++)
            if (LoopProgress < 0.9f) Block(painter, column + i % 2, height + i / 2, isFull ? Theme.White : Theme.Yellow);
        DrawButton(painter, Button, Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, Button);
    }

    static void Block(Painter painter, float x, float y, Color color) =>
        Well.Draw(painter, Rect.Around(new Vector2(x * CellSize - 320, y * CellSize - 145), new(CellSize)), color);
}
