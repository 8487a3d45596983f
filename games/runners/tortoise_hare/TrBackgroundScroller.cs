namespace Whale.Runners.TortoiseHare;

/// <summary>Three lanes through a meadow in colours that the trained eye hardly sees. They pass by while the race is on.</summary>
public sealed class TrBackgroundScroller : Drawable
{
    const float LaneHeight = 2.1f;

    /// <summary>From one plant to the next.</summary>
    const float Room = 3.1f;

    public static readonly Color[] Blues = [Color.Hex("#1B3B63"), Color.Hex("#244C7C"), Color.Hex("#2A6A8E")];
    static readonly Color[] Reds = [Color.Hex("#5E2E1C"), Color.Hex("#7A4024"), Color.Hex("#9A6026")];
    static readonly Art[] Plants = [Art.Sign("high-grass"), Art.Sign("daisy"), Art.Sign("grass"), Art.Sign("pine-tree"), Art.Sign("sunflower")];

    /// <summary>As fast as the obstacles, which lie on the ground.</summary>
    public float scrollSpeed = 5;

    public Eye trainedEye = Eye.Right;

    float way;

    static TrGameManager Game => TrGameManager.Instance!;

    protected override void OnUpdate()
    {
        if (Game.currentState == GameState.Playing) way += scrollSpeed * Time.Delta;
    }

    protected override void Draw(Painter painter)
    {
        var (window, colors) = (painter.Window, trainedEye == Eye.Left ? Reds : Blues);
        painter.Fill(window, colors[0]);
        foreach (var lane in TrScreenAdapter.AdaptedLanePositions)
        {
            painter.Fill(new Rect(new(window.Min.X, lane - LaneHeight / 2), new(window.Max.X, lane + LaneHeight / 2)), colors[1]);
            for (var i = MathF.Floor((window.Min.X + way) / Room); i * Room - way < window.Max.X + 1; i++)
                DrawPlant(painter, new(i * Room - way, lane - LaneHeight / 2 - 0.1f), (int)i + (int)lane, colors[2]);
        }
    }

    static void DrawPlant(Painter painter, Vector2 at, int number, Color color)
    {
        var size = 0.5f + 0.25f * (number * 0.618f % 1);
        painter.Draw(Plants[Math.Abs(number * 7) % Plants.Length], Rect.Around(at + new Vector2(number * 0.37f % 1, 0), new(size)), color: color);
    }
}
