namespace Whale.Benchmarks;

/// <summary>Something measured, and the bound that it must not pass.</summary>
sealed record Measurement(string Name, double Value, double Limit)
{
    public override string ToString() => FormattableString.Invariant($"{Name}\t{Value:0.##}\t{Limit}");
}
