namespace Whale.Runners.TortoiseHare;

/// <summary>Three scrolling lanes through a meadow.</summary>
public sealed class TrBackgroundScroller : Drawable
{
    const float LaneHeight = 2.1f;

    /// <summary>Average distance between two plants.</summary>
    const float Room = 1.9f;

    /// <summary>Colours that the left eye sees through red and blue glasses.</summary>
    public static readonly Color[] Blues = [Color.Hex("#1B3B63"), Color.Hex("#244C7C"), Color.Hex("#2A6A8E")];

    /// <summary>Colours that the right eye sees through red and blue glasses.</summary>
    static readonly Color[] Reds = [Color.Hex("#5E2E1C"), Color.Hex("#7A4024"), Color.Hex("#9A6026")];

    static readonly (Art Look, float Height)[] Kinds =
        [(Art.Icon("high-grass"), 0.8f), (Art.Icon("daisy"), 0.9f), (Art.Icon("grass"), 0.75f), (Art.Icon("pine-tree"), 1.25f), (Art.Icon("sunflower"), 1.1f)];

    /// <summary>Horizontal offset of each plant from its regular position, as a fraction of <see cref="Room"/>.</summary>
    static readonly float[] Asides = [0.1f, 0.5f, 0.3f, 0, 0.4f, 0.2f, 0.45f];

    const float scrollSpeed = 2;

    public TrGameManager game;

    public Eye trainedEye = Eye.Right;

    float distance;

    protected override void OnUpdate() => distance += scrollSpeed * game.Stride;

    protected override void Draw(Painter painter)
    {
        var (window, colors) = (painter.Window, trainedEye == Eye.Left ? Reds : Blues);
        painter.Fill(window, colors[0]);
        DrawPlants(painter, row: 3, ground: -4.7f, height: 1.3f, colors[1]);
        foreach (var (row, lane) in TrScreenAdapter.AdaptedLanePositions.Index())
        {
            var low = lane - LaneHeight / 2;
            painter.Fill(new Rect(new(window.Min.X, low), new(window.Max.X, low + LaneHeight)), colors[1]);
            DrawPlants(painter, row, low - 0.3f, 0.75f, colors[2]);
        }
    }

    /// <summary>Draws a row of plants. All rows use the same sequence of plants, but start at different points.</summary>
    void DrawPlants(Painter painter, int row, float ground, float height, Color color)
    {
        var (from, to) = (painter.Window.Min.X + distance, painter.Window.Max.X + distance);
        for (var i = (int)MathF.Floor(from / Room) - 1; i * Room < to + 1; i++)
        {
            var number = i + row * 12 + 10; // + 10 keeps the number positive if i is negative
            var (look, fraction) = Kinds[number % Kinds.Length];
            var position = new Vector2((i + Asides[number % Asides.Length]) * Room - distance, ground + height * fraction / 2);
            painter.Draw(look, Rect.Around(position, new(height * fraction)), color: color);
        }
    }
}
