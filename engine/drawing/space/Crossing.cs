using System.Numerics;

namespace Whale.Engine;

/// <summary>Where a band through space is crossed from its left edge to its right one.</summary>
readonly record struct Crossing(Vector3 Left, Vector3 Right, Color Color);
