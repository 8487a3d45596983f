namespace Whale.Vision.Looming;

/// <summary>Animation for the start page: a steady stream of dots, and now and then a UFO.</summary>
sealed class Shower : Component
{
    public required YcGameManager Game { get; init; }

    protected override void OnEnable()
    {
        Every(0.4f, () => Game.circle.Instantiate(Node), firstDelay: 0);
        Every(3, () => Game.UFO.Instantiate(Node), firstDelay: 0.2f);
    }

    protected override void OnDisable() => CancelCalls();
}
