namespace Whale.Kit;

/// <summary>Pieces of coloured paper that fall and spin.</summary>
sealed class Confetti : Drawable
{
    const float Seconds = 3.5f;

    const int Count = 90;

    static readonly Color[] Colors = [Theme.Coral, Theme.Amber, Theme.Green, Theme.Teal, Theme.Blue, Theme.Purple, Theme.Pink, Theme.Yellow];

    float age;

    public void FadeOut() => Node.FadeTo(0, 0.3f).Then(Node.Destroy);

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (age > Seconds) Node.Destroy();
    }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        for (var i = 0; i < Count; i++)
        {
            // Multiples of these fractions spread the pieces evenly, without a visible pattern.
            var horizontalFraction = i * 0.618f % 1;
            var verticalFraction = i * 0.755f % 1;
            var fallSpeed = 420 + (i * 53) % 260; // also spread, from 420 to 679 points per second
            var sway = 50 * MathF.Sin(age * 2 + i);
            var x = float.Lerp(window.Min.X, window.Max.X, horizontalFraction) + sway;
            var y = window.Max.Y + 40 + verticalFraction * 500 - fallSpeed * age;
            // A spinning piece looks narrower while it shows its edge.
            var size = new Vector2(26 * MathF.Abs(MathF.Cos(age * 5 + i)) + 3, 18);
            painter.RoundedRect(Rect.Around(new(x, y), size), 4, Colors[i % Colors.Length]);
        }
    }
}
