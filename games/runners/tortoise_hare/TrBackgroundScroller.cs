namespace Whale.Runners.TortoiseHare;

/// <summary>Three scrolling lanes through a meadow.</summary>
public sealed class TrBackgroundScroller : Drawable
{
    const float LaneHeight = 2.1f;

    /// <summary>Average distance between two plants.</summary>
    const float PlantDistance = 1.9f;

    /// <summary>Plants, and their heights as fractions of the row's height.</summary>
    static readonly (Art Look, float Height)[] Plants =
    [
        (Art.Icon("high-grass"), 0.8f),
        (Art.Icon("daisy"), 0.9f),
        (Art.Icon("grass"), 0.75f),
        (Art.Icon("pine-tree"), 1.25f),
        (Art.Icon("sunflower"), 1.1f),
    ];

    /// <summary>Horizontal offset of each plant from its regular position, as a fraction of <see cref="PlantDistance"/>.</summary>
    static readonly float[] PlantOffsets = [0.1f, 0.5f, 0.3f, 0, 0.4f, 0.2f, 0.45f];

    /// <summary>Units per second at the race's full speed.</summary>
    public float scrollSpeed = 2;

    public TrGameManager game;

    /// <summary>The eye that sees the race. The background has colours that only the other eye sees.</summary>
    public Eye trainedEye = Eye.Right;

    /// <summary>Distance that the meadow has scrolled.</summary>
    float distance;

    protected override void OnUpdate() => distance += scrollSpeed * game.RaceDeltaSeconds;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var scenery = Scenery.ForTrainedEye(trainedEye);
        var laneColor = scenery.TopColor;
        var lanePlantColor = Color.Lerp(laneColor, Theme.White, 0.15f);
        painter.Fill(window, scenery.NearHillColor);
        DrawPlants(painter, sequence: 3, bottom: -4.7f, rowHeight: 1.3f, laneColor);
        foreach (var (lane, laneY) in TrScreenAdapter.AdaptedLanePositions.Index())
        {
            var bottom = laneY - LaneHeight / 2;
            painter.Fill(new Rect(new(window.Min.X, bottom), new(window.Max.X, bottom + LaneHeight)), laneColor);
            DrawPlants(painter, sequence: lane, bottom - 0.3f, rowHeight: 0.75f, lanePlantColor);
        }
    }

    /// <summary>Draws a row of plants.</summary>
    /// <param name="sequence">Each number results in another sequence of plants, so that the rows look different.</param>
    void DrawPlants(Painter painter, int sequence, float bottom, float rowHeight, Color color)
    {
        var leftEdge = painter.Window.Min.X + distance;
        var rightEdge = painter.Window.Max.X + distance;
        var firstIndex = (int)MathF.Floor(leftEdge / PlantDistance) - 1;
        for (var index = firstIndex; index * PlantDistance < rightEdge + 1; index++)
        {
            var plantNumber = index + sequence * 12 + 10; // + 10 keeps the number positive if the index is negative
            var (look, heightFraction) = Plants[plantNumber % Plants.Length];
            var height = rowHeight * heightFraction;
            var x = (index + PlantOffsets[plantNumber % PlantOffsets.Length]) * PlantDistance - distance;
            painter.Draw(look, Rect.Around(new(x, bottom + height / 2), new(height)), color: color);
        }
    }
}
