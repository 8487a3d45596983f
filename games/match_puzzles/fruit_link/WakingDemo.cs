namespace Whale.MatchPuzzles.FruitLink;

/// <summary>The guide hand links three apples, and they wake up.</summary>
sealed class WakingDemo : Demo
{
    const float CellSize = 150;
    const int Rows = 2;

    /// <summary>Kinds of the fruits, column by column from the left. 0 is an apple.</summary>
    static readonly int[] Kinds = [1, 0, 3, 0, 4, 0, 2, 1];

    /// <summary>Indices of the apples in <see cref="Kinds"/>, in the order in which the hand links them.</summary>
    static readonly int[] Path = [1, 3, 5];

    /// <summary>The demo doesn't appear during a round, because the guide hand on the board already shows what to do.</summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        for (var i = 0; i < Kinds.Length; i++)
        {
            var isAwake = IsLinked(i);
            var size = isAwake ? 136 : 120;
            SglFruit.Draw(painter, Rect.Around(PositionOf(i), new(size)), Kinds[i], isAwake);
        }
        DrawLinking(painter, CellSize, [.. Path.Select(PositionOf)]);
    }

    /// <summary>Returns whether the hand has already reached a fruit.</summary>
    bool IsLinked(int fruit)
    {
        var step = Array.IndexOf(Path, fruit);
        var isOnPath = step >= 0;
        var hasBegun = PressProgress > 0;
        var reachedStep = PressProgress * (Path.Length - 1);
        return isOnPath && hasBegun && step <= reachedStep;
    }

    static Vector2 PositionOf(int fruit)
    {
        var column = fruit / Rows;
        var row = fruit % Rows;
        return new((column - 1.5f) * CellSize, (row - 0.5f) * CellSize);
    }
}
