namespace Game;

// What the shell asks of pages that are not built yet. Whoever builds one calls its class and deletes it here:
// a test fails for as long as a page has both a template and a stand-in.

[AttributeUsage(AttributeTargets.Interface)]
public sealed class StandsInForAttribute(params EUIPage[] pages) : Attribute
{
    public EUIPage[] Pages => pages;
}

[StandsInFor(EUIPage.UIPopupCommunityRorazEntry)]
public interface IHelperPicker { void OpenHelper(); }

/// <summary>Offers to befriend a stranger who has helped, and goes on whatever the answer is.</summary>
[StandsInFor(EUIPage.UIPopupRequestFriend)]
public interface IFriendRequestPage { void Open(CUserAccount cUser, Action goOn); }
