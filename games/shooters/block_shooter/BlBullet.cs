namespace Whale.Shooters.BlockShooter;

/// <summary>A drop of water. When it hits a block, the number on the block gets smaller.</summary>
public sealed class BlBullet : Component
{
    /// <summary>Number of hits for which the drop counts.</summary>
    public int damage = 1;

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<BlBlock>() is not { value: > 0 } block) return;
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Drops, Theme.Blue, width: 2);
        block.TakeDamage(damage);
        Node.Destroy();
    }
}
