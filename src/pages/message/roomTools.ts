/*
 * Builds the reactive list of tiles behind a private chat's tool menu and the actions that their
 * taps start. Album and camera share one action: it asks for pictures or a video, picks with the
 * matching permission and hands the results to the caller's send as messages. The shop tiles work
 * on the peer's shopId, read at the moment of the tap. Collecting a shop shares isShopCollection
 * with the caller: the flag goes to the backend, is flipped after success and changes the tile's
 * icon.
 */
import { computed, type Ref } from 'vue'
import { accepted } from '@/api/accepted'
import type { ChatContent } from '@/api/records/chat'
import type { UserCard } from '@/api/records/people'
import { editCollectionShop } from '@/api/shop-service'
import { openPage } from '@/app/navigation'
import { pickPictures } from '@/lib/media/pickPictures'
import { pickVideo } from '@/lib/media/pickVideo'
import { albumPermission, cameraPermission } from '@/lib/phone/permissionTexts'
import { need, useAction } from '@/composables/useAction'
import { chosenPlace, showTipsModel } from '@/lib/tips'

interface Room {
  peer: Ref<UserCard | undefined>
  userId: Ref<number>
  isShopCollection: Ref<0 | 1>
  send(content: ChatContent): void
  openReplies(): void
}

/** Where pictures and videos come from, and what the phone is asked for. */
const sources = {
  album: {
    picture: albumPermission('相册照片选择，用于相片的上传聊天！'),
    video: albumPermission('相册视频选择，于聊天发送视频！', 'READ_EXTERNAL_STORAGE', '相册选择'),
  },
  camera: {
    picture: cameraPermission('拍摄相片，用于相片的上传聊天！'),
    video: cameraPermission('拍摄视频，于聊天发送视频！'),
  },
}

/** What the "+" of a private chat offers. */
export function useRoomTools({ peer, userId, isShopCollection, send, openReplies }: Room) {
  const media = useAction(async (source: keyof typeof sources) => {
    const place = await chosenPlace(['图片', '视频'])
    // The place is the index in the list offered above: 0 for pictures, 1 for a video. Another
    // result matches neither branch, so nothing is picked or sent.
    if (place === 0) {
      const pictures = await pickPictures({ count: 9, from: [source], permission: sources[source].picture })
      // Pictures chosen together become separate messages: three of them make three calls of send.
      for (const txt of pictures) send({ type: 1, txt })
    } else if (place === 1) {
      const video = await pickVideo({ from: [source], permission: sources[source].video })
      if (video) send({ type: 2, txt: video.url, duration: video.duration.toFixed(2) })
    }
  })

  // Must be called inside an action, because need stops the action with its message when the peer
  // is not loaded or has no shop.
  const shopOf = () => {
    const shopId = peer.value?.shopId
    need(shopId, '对方暂未开通店铺')
    return shopId
  }
  const openShop = useAction(async () => openPage('/pages/shop/otherIndex', { shopId: shopOf() }))
  const collectShop = useAction(async () => {
    // Read once before the request, so the value sent, the new flag and the message agree. With 1
    // the shop is already collected: 1 is sent, the flag becomes 0 and the cancel message shows. A
    // refusal skips the flip.
    const type = isShopCollection.value
    await accepted(editCollectionShop({ type, shopId: shopOf() }))
    isShopCollection.value = type ? 0 : 1
    showTipsModel(type ? '取消成功' : '收藏成功')
  })

  const tools = computed(() => [
    { title: '相册', icon: 'qviconshequn-xiangce', tap: () => media.run('album') },
    { title: '拍照', icon: 'qviconshequn-paizhao', tap: () => media.run('camera') },
    { title: '快捷回复', icon: 'qviconpinglunbianji', tap: openReplies },
    { title: '店铺', icon: 'qviconshequn-dianpu', tap: openShop.run },
    {
      title: '收藏店铺',
      tap: collectShop.run,
      icon: isShopCollection.value ? 'qviconshoucang text-danger!' : 'qviconShape',
    },
    {
      title: '投诉',
      icon: 'qvicontousuchengyuan',
      tap: () => openPage('/pages/associationManger/report', { seeUserId: userId.value }),
    },
  ])
  return { tools }
}
