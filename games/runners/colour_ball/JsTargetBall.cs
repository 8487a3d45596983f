namespace Whale.Runners.ColourBall;

/// <summary>One of the three balls of a row.</summary>
public sealed class JsTargetBall : Component
{
    public Model ballRenderer;
    public Template breakEffect;

    public Color ballColor { get; private set; } = Color.Clear;

    /// <summary>The number of its row.</summary>
    public int ballGroupId = -1;

    protected override void OnStart()
    {
        if (ballColor == Color.Clear) SetRandomColor();
    }

    public void SetRandomColor() => SetColor(Random.Pick(JsGameManager.Colors));

    public void SetColor(Color color)
    {
        ballColor = color;
        ballRenderer.Tint = color;
    }

    public void DestroyBall()
    {
        breakEffect.Burst(World, Node.Position, ballColor);
        Node.Destroy();
    }
}
