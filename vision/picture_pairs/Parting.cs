using Whale.Vision.RedBlue;

namespace Whale.Vision.PicturePairs;

/// <summary>Shows on the start page what is to come.</summary>
sealed class Parting : Component
{
    public Pair halves;

    protected override void OnEnable() => halves.Visit([-350, 0], () => 190, Ease.Smooth);
}
