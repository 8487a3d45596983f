namespace Whale.Kit;

/// <summary>Draws the outlines of all colliders and other <see cref="IOutlined"/> components. Its node has to be on a canvas.</summary>
sealed class OutlineView : Drawable
{
    const float LineWidth = 4;

    protected override void Draw(Painter painter)
    {
        foreach (var outlined in World.FindAll<IOutlined>())
        {
            var isOnCanvas = outlined.Node.GetInParents<Canvas>() != null;
            foreach (var outline in outlined.Outlines)
            {
                var isVisible = isOnCanvas || !outline.Any(IsBehindCamera);
                if (!isVisible) continue;
                var points = isOnCanvas ? outline : Array.ConvertAll(outline, WorldToCanvas);
                DrawLine(painter, points, LineWidth * 2, Color.Black); // so that the line stands out from any picture
                DrawLine(painter, points, LineWidth, outlined.OutlineColor);
            }
        }
    }

    bool IsBehindCamera(Vector3 point)
    {
        if (World.Find<Camera>() is not { IsPerspective: true } camera) return false;
        var distance = camera.WorldToScreen(point).Z;
        return distance <= 0;
    }

    Vector3 WorldToCanvas(Vector3 point)
    {
        var screenPoint = World.Viewport.WorldToScreen(point);
        return new Vector3(Canvas.ScreenToCanvas(screenPoint), 0);
    }

    static void DrawLine(Painter painter, Vector3[] points, float width, Color color) =>
        painter.Line([.. points.Select(point => new LinePoint(point, width, color))]);
}
