namespace Whale.Kit;

/// <summary>Pieces of coloured paper that fall and spin.</summary>
sealed class Confetti : Drawable
{
    const float Seconds = 3.5f;

    const int Count = 90;

    static readonly Color[] Colors = [Theme.Coral, Theme.Amber, Theme.Green, Theme.Teal, Theme.Blue, Theme.Purple, Theme.Pink, Theme.Yellow];

    float age;

    /// <summary>Fades out the confetti, unless it has only just started.</summary>
    public void End()
    {
        if (age > 0) Node.FadeTo(0, 0.3f).Then(Node.Destroy);
    }

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (age > Seconds) Node.Destroy();
    }

    protected override void Draw(Painter painter)
    {
        var sky = painter.Window;
        for (var i = 0; i < Count; i++)
        {
            var speed = 420 + i * 53 % 260;
            var x = float.Lerp(sky.Min.X, sky.Max.X, i * 0.618f % 1) + 50 * MathF.Sin(age * 2 + i);
            var y = sky.Max.Y + 40 + i * 0.755f % 1 * 500 - speed * age;
            var size = new Vector2(26 * MathF.Abs(MathF.Cos(age * 5 + i)) + 3, 18);
            painter.RoundedRect(Rect.Around(new(x, y), size), 4, Colors[i % Colors.Length]);
        }
    }
}
