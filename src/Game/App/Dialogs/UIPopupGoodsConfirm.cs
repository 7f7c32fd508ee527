using Engine;

namespace Game;

/// <summary>Asks whether to pay a price.</summary>
public class UIPopupGoodsConfirm : UIBase
{
    [Linked] Label m_txtMessage = null!, m_txtGoodsValue = null!, m_txtConfirm = null!;
    [Linked] Sprite m_sprGoodsIcon = null!;

    CallbackFunc? m_OnCallback;
    int m_nGoodsValue;

    public void Open(string message, EGoodsType type, int goodsValue)
    {
        m_txtMessage.Text = message;
        m_sprGoodsIcon.Image = type.ToString();
        m_nGoodsValue = goodsValue;
        m_txtGoodsValue.Text = NumberFormat.Times(goodsValue);
        m_OnCallback = null;
        Show(true);
    }

    public void SetButtonText(string text) => m_txtConfirm.Text = text;
    /// <summary>Sets the callback, which receives the price. <see cref="Open"/> clears it.</summary>
    public void SetCallback(CallbackFunc OnCallback) => m_OnCallback = OnCallback;

    public void OnClickConfirm()
    {
        Show(false);
        m_OnCallback?.Invoke(m_nGoodsValue); // it may ask the next question
    }
}
