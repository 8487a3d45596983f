namespace Whale.Dichoptic.Tadpole;

/// <summary>Pictures of a frog and its tadpole, which have the same belly.</summary>
sealed record FrogLook(Art Frog, Art Tadpole);
