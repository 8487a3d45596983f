namespace Whale.TapGames.FrogTongue;

/// <summary>An object that the tongue can catch: an insect, or the bomb among the insects.</summary>
public sealed class zhcInsect : Component
{
    /// <summary>Degrees per second, if the insect rotates at all.</summary>
    public float rotationSpeed = 50;

    public bool IsBomb { get; init; }
    public bool shouldRotate { get; init; }

    protected override void OnEnable()
    {
        Node.UniformScale = 0.2f;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (shouldRotate) Node.LocalAngle += rotationSpeed * Time.Delta;
    }
}
