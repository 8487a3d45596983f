using System.Numerics;

namespace Whale.Runners.ColourBall;

static class Bursts
{
    /// <summary>Shows an effect in a colour. Its pieces keep some of the ball's speed, or they would be out of sight at once.</summary>
    public static void Burst(this Template? effect, World world, Vector3 place, Color color)
    {
        if (effect == null) return;
        var node = effect.Make(world.SceneRoot, place);
        foreach (var shards in node.GetAll<Shards>())
        {
            shards.Tint = color;
            if (JsGameManager.Instance is { } game) shards.Drift = Vector3.UnitZ * game.currentSpeed * 0.8f;
        }
        node.DestroyAfter(Shards.Seconds);
    }
}
