namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A bullet fired by the player's ship. It damages enemies and destroys their bullets.</summary>
public sealed class YzBulletController : Component
{
    /// <summary>Tag of the ship's bullets, although the word means "gold coin". Only tests look for the tag.</summary>
    const string BulletTag = "jinbi";

    public int damage;

    protected override void OnCreate() => Node.Tag = BulletTag;

    protected override void OnContactStart(Contact contact)
    {
        switch (contact.OtherNode.Tag)
        {
            case YzEnemyController.EnemyTag:
                contact.OtherNode.Get<YzEnemyController>()?.TakeDamage(damage);
                Node.Destroy();
                break;
            case Templates.EnemyBulletTag:
                contact.OtherNode.Destroy();
                Node.Destroy();
                break;
        }
    }
}
