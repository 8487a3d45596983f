namespace Whale.Media.PictureBooks;

/// <summary>Comes at the end of a book, and offers the next one.</summary>
public sealed class HbCompletePanel : Component
{
    public Button nextButton, backButton;

    public Signal OnNextClicked { get; } = new();
    public Signal OnBackClicked { get; } = new();

    protected override void OnCreate()
    {
        nextButton.OnClick(() => Leave(OnNextClicked));
        backButton.OnClick(() => Leave(OnBackClicked));
    }

    protected override bool OnBack()
    {
        Leave(OnBackClicked);
        return true;
    }

    public void Show(bool hasNext)
    {
        nextButton.Node.IsActive = hasNext;
        Node.Show();
        Node.SiblingIndex = int.MaxValue;
    }

    public void Hide() => Node.Hide();

    void Leave(Signal choice)
    {
        Hide();
        choice.Raise();
    }
}
