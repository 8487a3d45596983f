namespace Whale.Runners.RoadRunner;

/// <summary>Clouds that stay above the horizon, however far the car drives.</summary>
sealed class Clouds : Drawable
{
    static readonly Material Far = new() { SelfIllumination = 0.7f, HasFog = false };

    public required Node Camera { get; init; }

    protected override void Draw(Painter painter)
    {
        for (var i = 0; i < 7; i++)
        {
            var x = (i * 97 + (float)(Time.Now % 900)) % 300 - 150;
            painter.Draw(Props.Cloud, Far, Matrix4x4.CreateScale(0.4f + i % 3 * 0.15f) * Matrix4x4.CreateTranslation(Camera.Position + new Vector3(x, i * 17 % 12 - 26, 300)));
        }
    }
}
