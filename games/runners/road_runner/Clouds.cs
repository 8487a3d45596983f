namespace Whale.Runners.RoadRunner;

/// <summary>Clouds that stay above the horizon, however far the car drives.</summary>
sealed class Clouds : Drawable
{
    const int Count = 7;

    /// <summary>Width of the sky in which the clouds drift. A cloud that leaves it on the right comes back on the left.</summary>
    const int SkyWidth = 300;

    static readonly Material Distant = new() { SelfIllumination = 0.7f, HasFog = false };

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        // The remainder keeps the number small and precise.
        var drift = (float)(Time.Now % SkyWidth);
        for (var i = 0; i < Count; i++)
        {
            var x = (i * 97 + drift) % SkyWidth - SkyWidth / 2;
            // Below the camera, but above the horizon, because the road curves down.
            var y = i * 17 % 12 - 26;
            var position = Camera.Position + new Vector3(x, y, 300);
            var scale = 0.4f + i % 3 * 0.15f;
            painter.Draw(Props.Cloud, Distant, Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(position));
        }
    }
}
