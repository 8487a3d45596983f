namespace Whale.Vision.Optotypes;

/// <summary>Draws the tumbling E of an eye chart: an E of five by five squares that faces up, right, down or left.</summary>
static class TumblingE
{
    /// <summary>The letter E fills a grid of 5 × 5 squares. Each stroke is one square wide.</summary>
    public const int SquaresPerSide = 5;

    /// <summary>
    /// Renders an E that is open at the top. It is anti-aliased, so that all strokes have the same width. Positions are in squares.
    /// </summary>
    static readonly Shader LetterShader = new("""
        // Width of a pixel in squares.
        uniform float pixelSize;

        // Returns which fraction of the pixel at this position lies between two positions.
        float covered(float at, float from, float to)
        {
            float start = max(at - pixelSize / 2.0, from);
            float end = min(at + pixelSize / 2.0, to);
            return clamp(end - start, 0.0, pixelSize) / pixelSize;
        }

        vec4 color(vec2 at)
        {
            float back = covered(at.x, 0.0, 5.0) * covered(at.y, 0.0, 1.0);
            float outer = (covered(at.x, 0.0, 1.0) + covered(at.x, 4.0, 5.0)) * covered(at.y, 1.0, 5.0);
            // By design, the middle stroke is shorter than the outer ones.
            float middle = covered(at.x, 2.0, 3.0) * covered(at.y, 1.0, 3.0);
            // Everything below 0.01 becomes 0, and everything above 0.99 becomes 1. Otherwise, rounding errors would show as a grey rim.
            float light = clamp((1.0 - back - outer - middle) * 1.02 - 0.01, 0.0, 1.0);
            // `light` is physical light, so its gamma correction gives the colour of the pixel. Black with this opacity has the same colour
            // on a white background.
            float pixelColor = pow(light, 1.0 / 2.2);
            return vec4(0.0, 0.0, 0.0, 1.0 - pixelColor);
        }
        """);

    /// <param name="side">The open side, counted clockwise from the top.</param>
    /// <param name="size">Height and width of the E in local space.</param>
    public static void Draw(Painter painter, int side, Vector2 center, float size)
    {
        // The E is symmetrical. With its centre in the middle of a pixel, its edges cut the pixels on both sides in the same way, so that
        // opposite strokes of a small E are equally sharp.
        var pixelCenter = painter.Snap(center) + new Vector2(0.5f / painter.PixelsPerUnit);
        LetterShader.Set("pixelSize", SquaresPerSide / (size * painter.PixelsPerUnit));
        // The area is one pixel larger on each side, because the anti-aliased edges need it.
        var area = Rect.Around(pixelCenter, new(size + 2 / painter.PixelsPerUnit));
        // Converts local positions to those of the shader, where the open side of the letter is always at the top. The sides are counted
        // clockwise, so a position is rotated counter-clockwise to get there.
        var toCenter = Matrix3x2.CreateTranslation(-pixelCenter);
        const float counterClockwiseQuarter = MathF.PI / 2;
        var toUpright = Matrix3x2.CreateRotation(side * counterClockwiseQuarter);
        var toSquares = Matrix3x2.CreateScale(SquaresPerSide / size);
        var toCorner = Matrix3x2.CreateTranslation(new(SquaresPerSide / 2f));
        painter.Draw(LetterShader, area, toCenter * toUpright * toSquares * toCorner);
    }
}
