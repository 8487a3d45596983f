namespace Whale.Runners.TortoiseHare;

/// <summary>Three scrolling lanes through a meadow.</summary>
public sealed class TrBackgroundScroller : Drawable
{
    const float LaneHeight = 2.1f;

    /// <summary>Average distance between two plants.</summary>
    const float PlantDistance = 1.9f;

    /// <summary>Colours that the left eye sees through red and blue glasses.</summary>
    static readonly Palette LeftEyeColors = new(
        Meadow: Color.Hex("#1B3B63"),
        Lanes: Color.Hex("#244C7C"),
        LanePlants: Color.Hex("#2A6A8E"));

    /// <summary>Colours that the right eye sees through red and blue glasses.</summary>
    static readonly Palette RightEyeColors = new(
        Meadow: Color.Hex("#5E2E1C"),
        Lanes: Color.Hex("#7A4024"),
        LanePlants: Color.Hex("#9A6026"));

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

    // Colours of the pages outside the race, whichever eye the child trains.
    public static readonly Color PageMeadowColor = LeftEyeColors.Meadow;
    public static readonly Color PageLaneColor = LeftEyeColors.Lanes;

    /// <summary>Units per second at the race's full speed.</summary>
    const float scrollSpeed = 2;

    /// <param name="Lanes">Also the colour of the plants at the lower edge of the screen.</param>
    /// <param name="LanePlants">Colour of the plants along the lanes.</param>
    sealed record Palette(Color Meadow, Color Lanes, Color LanePlants);

    public TrGameManager game;

    /// <summary>The eye that sees the race. The background has colours that only the other eye sees.</summary>
    public Eye trainedEye = Eye.Right;

    /// <summary>Distance that the meadow has scrolled.</summary>
    float distance;

    protected override void OnUpdate() => distance += scrollSpeed * game.RaceDeltaSeconds;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        // The trained eye doesn't see the background, so the colours are those of the other eye.
        var colors = trainedEye == Eye.Left ? RightEyeColors : LeftEyeColors;
        painter.Fill(window, colors.Meadow);
        DrawPlants(painter, sequence: 3, bottom: -4.7f, rowHeight: 1.3f, colors.Lanes);
        foreach (var (lane, laneY) in TrScreenAdapter.AdaptedLanePositions.Index())
        {
            var bottom = laneY - LaneHeight / 2;
            painter.Fill(new Rect(new(window.Min.X, bottom), new(window.Max.X, bottom + LaneHeight)), colors.Lanes);
            DrawPlants(painter, sequence: lane, bottom - 0.3f, rowHeight: 0.75f, colors.LanePlants);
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
