namespace Whale.Benchmarks;

/// <summary>A measured value, and the limit that it must not exceed.</summary>
sealed record Measurement(string Name, double Value, double Limit)
{
    public override string ToString() => FormattableString.Invariant($"{Name}\t{Value:0.##}\t{Limit}");
}
