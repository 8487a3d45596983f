namespace Whale.TapGames.CattleDisc;

/// <summary>The planet.</summary>
public sealed class NiDiscController : Component
{
    /// <summary>Of the circle on which the cows walk.</summary>
    public float radius = 2.5f;
}
