namespace Whale.Runners.TrunkRunner;

/// <summary>Tells which way the trunk rolls.</summary>
public sealed class ymxzUIManager : Component
{
    /// <summary>Shows which way the next tap rolls the trunk.</summary>
    public Picture direction;

    public void ShowDirection(int way) => direction.ScaleTo(new Vector3(1, way, 1), 0.3f).Ease(Ease.OutBack);
}
