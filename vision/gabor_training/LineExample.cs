using System.Numerics;

namespace Whale.Vision.GaborTraining;

/// <summary>Shows in small what to do: a hand taps the line that has a step.</summary>
sealed class LineExample : Drawable
{
    const float Seconds = 2.2f;
    const int Patches = 6;
    const float PatchSize = 100;
    const float Step = 30;

    static readonly Art Patch = zyzzGaborGenerator.GenerateGaborTexture(PatchSize / zyzzGaborGenerator.MM_TO_PIXEL);
    static readonly int[] Steps = [1, 0, 2];

    float time;

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    protected override void Draw(Painter painter)
    {
        var (round, moment) = ((int)(time / Seconds), time % Seconds / Seconds);
        var odd = Steps[round % Steps.Length];
        painter.Plate(Area, Theme.Radius, GaborTrainingScene.Grey);
        for (var line = 0; line < Steps.Length; line++)
        {
            var middle = LineAt(line);
            if (line == odd && Hand.Touches(moment))
                painter.Plate(Rect.Around(middle, new(Area.Size.X * 0.94f, Area.Size.Y * 0.3f)), Theme.Radius / 2, Theme.Green);
            for (var i = 0; i < Patches; i++)
            {
                var height = line != odd ? 0 : i < Patches / 2 ? -Step / 2 : Step / 2;
                painter.Draw(Patch, Rect.Around(middle + new Vector2((i - (Patches - 1) / 2f) * PatchSize, height), new(PatchSize)));
            }
        }
        Hand.Tap(painter, new(Area.Max.X, Area.Min.Y), LineAt(odd), moment, 130);
    }

    Vector2 LineAt(int line) => Area.Middle + new Vector2(0, (1 - line) * Area.Size.Y * 0.31f);
}
