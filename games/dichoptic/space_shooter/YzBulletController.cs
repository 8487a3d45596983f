namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A bullet fired by the player's ship. It damages enemies and destroys their bullets.</summary>
public sealed class YzBulletController : Component
{
    public int damage = 1;

    protected override void OnCreate() => Node.Tag = "jinbi";

    protected override void OnContactStart(Contact contact)
    {
        switch (contact.OtherNode.Tag)
        {
            case "AI":
                contact.OtherNode.Get<YzEnemyController>()?.TakeDamage(damage);
                Node.GetInParents<YzGameManager>()?.playerController.Rejoice();
                Node.Destroy();
                break;
            case "qiang":
                contact.OtherNode.Destroy();
                Node.Destroy();
                break;
        }
    }
}
