namespace Whale.Dichoptic.FriendEggs;

/// <summary>The animal that looks for its egg.</summary>
public sealed class ZpAnimal : Component
{
    public void SetAnimal(Art animal)
    {
        Node.SetPicture(animal);
        Node.Pop();
    }

    public void PlayHighlightAnimation() => Node.MoveBy(new(0, 0.6f), 0.15f).Swing().Repeat(2);
}
