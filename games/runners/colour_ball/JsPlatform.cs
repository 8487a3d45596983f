namespace Whale.Runners.ColourBall;

/// <summary>A gate across the track. The ball takes its colour.</summary>
public sealed class JsPlatform : Component
{
    public Model platformRenderer;
    public Template colorChangeEffect;

    public Color platformColor { get; private set; } = Color.Clear;

    protected override void OnStart()
    {
        if (platformColor == Color.Clear) SetRandomColor();
    }

    public void SetRandomColor() => SetColor(Random.Pick(JsGameManager.Colors));

    public void SetColor(Color color)
    {
        platformColor = color;
        platformRenderer.Tint = color;
    }

    public void TriggerColorChangeEffect(Vector3 place) => colorChangeEffect.Burst(World, place, platformColor);
}
