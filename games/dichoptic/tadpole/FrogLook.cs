namespace Whale.Dichoptic.Tadpole;

/// <summary>Pictures of a frog and its tadpole, which have the same mark on their bellies.</summary>
sealed record FrogLook(Art Frog, Art Tadpole);
