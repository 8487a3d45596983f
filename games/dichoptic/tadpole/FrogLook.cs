namespace Whale.Dichoptic.Tadpole;

/// <summary>A frog and its child, which have the same belly.</summary>
sealed record FrogLook(Art Frog, Art Tadpole);
